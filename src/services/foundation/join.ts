/** The operations of all these families. */
export type Joined<Families extends readonly object[]> = (
  Families[number] extends infer Each ? (Each extends object ? (each: Each) => void : never) : never
) extends (all: infer All) => void
  ? All
  : never;

/** Gives a service the operations of its families. Of two with the same name one would never run: that is an error. */
export function join(service: object, families: readonly object[]): void {
  for (const [name, operation] of families.flatMap((family) => Object.entries(family))) {
    if (name in service) throw new Error(`There are two operations "${name}"`);
    Object.assign(service, { [name]: operation });
  }
}
