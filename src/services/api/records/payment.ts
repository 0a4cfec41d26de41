export interface ProtocolData {
  name: string;
  value: string;
}

/** One payment for an order. An order can be split between several payment methods. */
export interface PaymentInstruction {
  payMethodId: string;
  /** The id that the server gives to every stored instruction. */
  piId?: string;
  piAmount?: string | number;
  piDescription?: string;
  protocolData?: ProtocolData[];
  /** Gets the confirmation of the order. */
  email1?: string;
  /** Additional fields of the payment method. */
  [field: string]: unknown;
}

export interface PaymentInstructionsAnswer {
  paymentInstruction?: PaymentInstruction[];
}

export interface PaymentMethod {
  /** The commerce server's name for the method. */
  paymentMethodName: string;
  description: string;
  xumet_policyId?: string;
  /** The name to display, added by the facade. */
  paymentMethodAlias?: string;
}

export interface UsablePaymentInfo {
  usablePaymentInformation?: PaymentMethod[];
}

export interface InstallmentOption {
  /** The minimum order total. */
  min: number;
  label: string;
  /** The number of payments; empty for a single payment. */
  value: string;
  /** The id of the gateway's payment plan; empty for a single payment. */
  id: string;
}

export interface PayPalPlusAnswer {
  response?: {
    /** "201" when the payment was created. */
    responseCode: string;
    id: string;
    paypalAprovalURL: string;
    paypalEnvironment: string;
  };
}

/** The instalment plans that the card gateway offers for an order. */
export interface PaymentPlanOffers {
  data?: {
    paymentPlanOffer?: {
      minimumOrderAmount?: number | string;
      numberOfPayments: number | string;
      paymentPlanProductId: string;
    }[];
  };
}

/** The customer's cards that are saved at the card gateway. */
export interface CardTokens {
  data?: { cards?: { cardNumber: string; token: string }[] };
}

export interface TokenSessionRequest {
  planId: string;
  numberOfPayments: string;
  amount: string | number;
  orderId: string;
  securityCode: string;
  token: string;
  memberId: string;
}

export interface SessionUpdateRequest {
  sessionId: string;
  planId: string;
  numberOfPayments: string;
  saveTokenCard: boolean;
  amount: string | number;
  orderId: string;
  sourceOfFundsType: 'CARD';
}

export interface GatewaySession {
  data?: {
    /** "PROCEED" when 3-D Secure can continue. */
    gatewayRecommendation: string;
    redirect: unknown;
    sessionId: string;
  };
}
