/*
 * Promotion codes.
 *
 *   BIENVENIDA10   10% off all products, once for each account
 *   P150, R200     150 and 200 pesos off from 1,000 pesos; a cart can have only one of the two
 *   ENVIO          free delivery
 *   A/B 10         10% off; a code with a slash and a space
 *   SOLOKZ         accepted, but has no effect
 *   FAN1, ELITE1, ELITE2, VIP1, VIP2   the club's coupons, once for each account
 *   any other      refused
 */
export interface Promotion {
  description: string;
  percent?: number;
  /** In cents. */
  amount?: number;
  /** The minimum total of the products, in cents. */
  from?: number;
  freeDelivery?: boolean;
  noEffect?: boolean;
  /** Each account can buy with it only once. */
  once?: boolean;
}

export const promotions: Record<string, Promotion> = {
  BIENVENIDA10: { description: '10% de bienvenida', percent: 10, once: true },
  P150: { description: '$150 en tu compra', amount: 15000, from: 100000 },
  R200: { description: '$200 en tu compra', amount: 20000, from: 100000 },
  ENVIO: { description: 'Envío gratis', freeDelivery: true },
  'A/B 10': { description: '10% en tu compra', percent: 10 },
  SOLOKZ: { description: 'Sin efecto', noEffect: true },
  FAN1: { description: '10% en tu cumpleaños', percent: 10, once: true },
  ELITE1: { description: '15% en tu cumpleaños', percent: 15, once: true },
  ELITE2: { description: '$150 en tu siguiente compra', amount: 15000, once: true },
  VIP1: { description: '20% en tu cumpleaños', percent: 20, once: true },
  VIP2: { description: '$300 en tu siguiente compra', amount: 30000, once: true },
};

/** A cart can have only one of these codes. */
export const isExclusive = (code: string): boolean => /[PLYR]\d/.test(code);
