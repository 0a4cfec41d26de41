/*
 * Promotion codes.
 *
 *   BIENVENIDA10   10% off all products
 *   P150, R200     150 and 200 pesos off from 1,000 pesos; of these two a cart takes one
 *   ENVIO          free delivery
 *   A/B 10         10% off, for the sake of its name
 *   SOLOKZ         accepted, but takes no effect on any cart
 *   any other      refused
 */
export interface Promotion {
  description: string;
  percent?: number;
  /** Cents. */
  amount?: number;
  /** The least product total, in cents. */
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

/** Of these, a cart takes one. */
export const isExclusive = (code: string): boolean => /[PLYR]\d/.test(code);
