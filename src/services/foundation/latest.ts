/**
 * Says whether an answer still counts. While a question was on its way, somebody may have asked again, or changed what
 * it was about:
 *
 *     private readonly latest = new Latest();
 *
 *     const counts = this.latest.ask();
 *     const news = await firstValueFrom(this.api.news());
 *     if (counts()) this.news.set(news);
 */
export class Latest {
  private moment = 0;

  /** Answers to earlier questions don't count any more. */
  change(): void {
    this.moment++;
  }

  /** Remembers this moment. The returned function says whether nothing has changed since then. */
  remember(): () => boolean {
    const then = this.moment;
    return () => this.moment === then;
  }

  /** Like `remember`, but only the answer to the last question counts. */
  ask(): () => boolean {
    this.change();
    return this.remember();
  }

  /** Returns an answer that counts: asks again if something has changed in the meantime. */
  async read<T>(question: () => Promise<T>): Promise<T> {
    for (;;) {
      const counts = this.remember();
      const answer = await question();
      if (counts()) return answer;
    }
  }
}
