/** The combined type of several families of operations. */
export type Joined<Families extends readonly object[]> = (
  Families[number] extends infer Each ? (Each extends object ? (each: Each) => void : never) : never
) extends (all: infer All) => void
  ? All
  : never;

/**
 * Adds the operations of several families to a service. Throws an error if two operations have the same name, because
 * one would replace the other.
 */
export function join(service: object, families: readonly object[]): void {
  for (const [name, operation] of families.flatMap((family) => Object.entries(family))) {
    if (name in service) throw new Error(`There are two operations "${name}"`);
    Object.assign(service, { [name]: operation });
  }
}
