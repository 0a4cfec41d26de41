/** Counts the wrong passwords for each e-mail while the log-in page is open. */
export class Attempts {
  private readonly left = new Map<string, number>();

  /** Counts one more and returns how many attempts are left. Returns null the first time, when no warning is needed. */
  failed(logonId: string): number | null {
    const before = this.left.get(logonId);
    const left = before === undefined ? 5 : Math.max(before - 1, 1);
    this.left.set(logonId, left);
    return before === undefined ? null : left;
  }
}
