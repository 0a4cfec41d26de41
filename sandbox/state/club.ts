import { type Membership, memberships } from '../data/club.ts';

export const PESOS_PER_POINT = 0.1;

/** The customers' club cards, and how often each of them has typed a wrong password. */
export class Club {
  private readonly members = new Map<string, Membership>();
  private readonly tries = new Map<string, number>();

  of(userId: string): Membership {
    let member = this.members.get(userId);
    if (!member) this.members.set(userId, (member = memberships[userId]?.() ?? { cards: {} }));
    return member;
  }
  /** Counts a wrong password. Returns how many there have been. */
  failed(userId: string): number {
    const count = (this.tries.get(userId) ?? 0) + 1;
    this.tries.set(userId, count);
    return count;
  }
  forgetTries(userId: string): void {
    this.tries.delete(userId);
  }

  /** The card whose points pay for an order: the rewards card or, without one, the card of the voucher programme. */
  paying(userId: string) {
    const { rewards, puntosKzVale } = this.of(userId).cards;
    return rewards ?? puntosKzVale;
  }
}
