/** Wrong passwords for one e-mail after another, for as long as the log-in is open. */
export class Attempts {
  private readonly left = new Map<string, number>();

  /** Counts one more; answers how many are left, or null at the first, which needs no warning. */
  failed(logonId: string): number | null {
    const before = this.left.get(logonId);
    const left = before === undefined ? 5 : Math.max(before - 1, 1);
    this.left.set(logonId, left);
    return before === undefined ? null : left;
  }
}
