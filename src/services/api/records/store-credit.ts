/** Asks the store card's processor for a statement. All values are texts. */
export interface CardStatementRequest {
  NoTarjeta: string;
  /** YYYYMMDDHHmmss, local time */
  Fecha: string;
  ConsecutivoPOS: string;
  IDPOS: string;
  IDTienda: string;
  Tipo: string;
}

/** The store card's statement. Amounts are numbers or numeric texts. */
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
    /** What was really bought with it, once it was. */
    purchasedPmount: number | string | null;
    exchangedDate: string;
    /** 1: footwear, 2: money. */
    id_charge_type: number;
  };
  Message?: { msn: string };
}
