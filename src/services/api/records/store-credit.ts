/** Asks the store card's processor for a statement. */
export interface CardStatementRequest {
  NoTarjeta: string;
  /** YYYYMMDDHHmmss, local time */
  Fecha: string;
  ConsecutivoPOS: string;
  IDPOS: string;
  IDTienda: string;
  Tipo: string;
}

/** The store card's statement. */
export interface CardStatement {
  STATUS_CODE: number | string;
  status?: number;
  TarjetaHabiente?: string;
  PagoTotal?: number | string;
  SaldoActual?: number | string;
  PagoMinimo?: number | string;
  PagoVencido?: number | string;
  SaldoPuntos?: number | string;
  SaldoDinero?: number | string;
  FechaLimitePago?: string;
  Message?: { msn: string };
}

export interface CardPrefixes {
  data?: {
    Bin: number | string;
    Activo: unknown;
    /** "d": a debit card. */
    Tipo: string;
  }[];
}

export interface StoreCardPayoff {
  /** "1" to "12" */
  cardExpiryMonth: string;
  /** Two digits. */
  cardExpiryYear: string;
  cardNumber: string;
  cardSecurityCode: string;
  cardNameHolder: string;
  /** In pesos. */
  amount: number;
  userId: string;
  /** The name of the store card's holder. */
  tarjetaHabiente?: string;
}

export interface PayoffAnswer {
  /** 200: paid; 202: being processed. */
  header?: number | string;
  data?: { folio?: number | string; fecha?: string };
}

export interface VoucherCustomerSearch {
  /** 200 when the search ran. */
  STATUS_CODE?: number | string;
  /** 1 when the customer exists. */
  status?: number | string;
  Message?: { msn: string };
  ErrorMessage?: { msn: string };
}

export interface UserValidation {
  searchCustomerKzVale: VoucherCustomerSearch | null;
  searchTarjetaClubKz: CardStatement | null;
}

export interface VoucherSearchQuery {
  number?: string;
  name?: string;
  coupon?: string;
  limit?: string;
  page?: string;
}

export interface KzvalePurchase {
  /** "activo" and "revale" mark an active voucher. */
  type: string;
  /** 0 when the purchase has no voucher. */
  id_coupon: number;
}

export interface KzvalePurchases {
  /** 1 when found. */
  status: number;
  purchases?: KzvalePurchase[];
  Message?: { msn: string };
}

export interface KzvaleCouponDetail {
  /** 1 when found. */
  status: number;
  coupon?: {
    id: number;
    amount: number | string | null;
    /** The amount that was spent, once the voucher has been used. */
    purchasedPmount: number | string | null;
    exchangedDate: string;
    /** 1: footwear, 2: money. */
    id_charge_type: number;
  };
  distributor?: { name?: string; lastName?: string; secondLastName?: string };
  /** The payments with which the customer pays the voucher back. */
  amortizationsPurchase?: Amortization[];
  /** The insurance amount of each payment. It belongs to the payment with the same date. */
  insurance?: { amortizations?: Pick<Amortization, 'date' | 'amount'>[] }[];
  Message?: { msn: string };
}

export interface Amortization {
  number: number;
  date: string;
  amount: number | string;
  interest: number | string;
}
