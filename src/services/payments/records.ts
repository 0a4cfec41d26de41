import type { Order } from '@services/api/records/cart';
import type { PaymentMethod } from '@services/api/records/payment';
import type { PointsSelection } from '@services/shop/points-programmes';

/**
 * What the pages of a purchase pass on to the next: shipping, payment, summary, confirmation. Never stored, because of
 * the card data.
 */
export interface CheckoutNavParams {
  cartItem: Order;
}

export interface ResumenNavParams {
  cartItem: Order;
  /** The commerce server's name of the chosen method. */
  paymentMethod: string;
  usablePaymentInformation: PaymentMethod;
  clubkzPuntos: PointsSelection;
  mercadoPagoCard?: MercadoPagoCard;
  tarjetaClubCard?: TarjetaClubCard;
  banamexInfo?: BanamexInfo;
  paypalPlus?: PayPalPlusInfo;
}

export interface ConfirmacionNavParams {
  /** The placed order. Its payment lines say how it is paid, but may still lack the references for cash. */
  cartItem: Order;
}

/** A card for Mercado Pago, which gives a token for it. */
export interface MercadoPagoCard {
  cardNumber: string;
  securityCode: string;
  /** "1" to "12". */
  cardExpirationMonth: string;
  /** Two digits. */
  cardExpirationYear: string;
  cardholderName: string;
  /** The card's brand, where its first digits were known. */
  paymentMethodId?: string;
  docType: '';
  docNumber: '';
  /** The number of months; "1" for a single payment. */
  installments?: string;
  issuerId?: string;
}

/** The store credit card. */
export interface TarjetaClubCard {
  numeroTarjeta: string;
  /** The code that the customer got by text message. */
  codigoSeguridadClubkz: string;
  promoClubkz: string;
}

/** A bank card, whose number only the gateway has seen. */
export interface BanamexInfo {
  sessionId: string;
  /** Both empty for a single payment. */
  planId: string;
  numberOfPayments: string;
  saveTokenCard: boolean;
  /** A saved card: its token and the security code that was typed. */
  cardSelected: boolean;
  cvv: string;
  token: string;
  transactionId?: string;
}

/** A payment for which PayPal's own form has taken a card. */
export interface PayPalPlusInfo {
  paypalAprovalURL: string;
  id: string;
  token: string;
  payerId: string;
}
