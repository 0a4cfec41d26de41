export interface ProtocolData {
  name: string;
  value: string;
}

/** How a part of an order is paid. */
export interface PaymentInstruction {
  payMethodId: string;
  /** The server's id: every stored instruction has one. */
  piId?: string;
  piAmount?: string | number;
  piDescription?: string;
  protocolData?: ProtocolData[];
  /** Who is told of the order. */
  email1?: string;
  /** Whatever else the method needs. */
  [field: string]: unknown;
}

export interface PaymentInstructionsAnswer {
  paymentInstruction?: PaymentInstruction[];
}

export interface PaymentMethod {
  /** The commerce server's name of the method. */
  paymentMethodName: string;
  description: string;
  xumet_policyId?: string;
  /** The name to show, added by the facade. */
  paymentMethodAlias?: string;
}

export interface UsablePaymentInfo {
  usablePaymentInformation?: PaymentMethod[];
}

export interface InstallmentOption {
  /** The order total from which it is offered. */
  min: number;
  label: string;
  /** The number of payments; empty for a single payment. */
  value: string;
  /** The gateway's plan; empty for a single payment. */
  id: string;
}

export interface PayPalPlusAnswer {
  response?: {
    /** "201" when the payment has begun. */
    responseCode: string;
    id: string;
    paypalAprovalURL: string;
    paypalEnvironment: string;
  };
}

/** What the card gateway offers for an order. */
export interface PaymentPlanOffers {
  data?: {
    paymentPlanOffer?: {
      minimumOrderAmount: number | string;
      numberOfPayments: number | string;
      paymentPlanProductId: string;
    }[];
  };
}

/** The customer's cards kept by the card gateway. */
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
    /** "PROCEED" when 3-D Secure may go on. */
    gatewayRecommendation: string;
    redirect: unknown;
    sessionId: string;
  };
}
