/*
 * Promotion codes.
 *
 *   BIENVENIDA10   10% off all products
 *   P150, R200     150 and 200 pesos off from 1,000 pesos; a cart can have only one of the two
 *   ENVIO          free delivery
 *   A/B 10         10% off; a code with a slash and a space
 *   SOLOKZ         accepted, but has no effect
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
}

export const promotions: Record<string, Promotion> = {
  BIENVENIDA10: { description: '10% de bienvenida', percent: 10 },
  P150: { description: '$150 en tu compra', amount: 15000, from: 100000 },
  R200: { description: '$200 en tu compra', amount: 20000, from: 100000 },
  ENVIO: { description: 'Envío gratis', freeDelivery: true },
  'A/B 10': { description: '10% en tu compra', percent: 10 },
  SOLOKZ: { description: 'Sin efecto', noEffect: true },
};

/** A cart can have only one of these codes. */
export const isExclusive = (code: string): boolean => /[PLYR]\d/.test(code);
