/** A random-looking number from 0 up to 1, always the same for the same text. So every start has the same data. */
export function dice(text: string): number {
  let hash = 2166136261;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 16777619);
  hash = Math.imul(hash ^ (hash >>> 16), 2246822507);
  hash = Math.imul(hash ^ (hash >>> 13), 3266489909);
  return ((hash ^ (hash >>> 16)) >>> 0) / 4294967296;
}

export const pick = <T>(list: readonly T[], text: string): T => list[Math.floor(dice(text) * list.length)]!;

/** A whole number from `low` to `high`, both included. */
export const between = (low: number, high: number, text: string): number =>
  low + Math.floor(dice(text) * (high - low + 1));
