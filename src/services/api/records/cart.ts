import type { CatalogEntryView } from './catalogue';
import type { PaymentInstruction } from './payment';

/** One line of an order. Amounts and quantities are decimal strings. */
export interface OrderItem {
  orderItemId: string;
  /** The SKU's catalogue id. */
  productId: string;
  partNumber: string;
  quantity: string;
  unitQuantity?: string;
  unitPrice?: string;
  orderItemPrice: string;
  /** Negative for a discount. */
  totalAdjustment?: { value: string };
  /** "Available" when in stock. */
  orderItemInventoryStatus?: string;
  availableDate?: string;

  /** Where the line is delivered. The shipping step copies this from the chosen address. */
  addressId?: string;
  shipModeId?: string;
  nickName?: string;
  addressLine?: string[];
  zipCode?: string;
  city?: string;
  state?: string;

  /** The SKU's product data, added by the facade. Missing when the search server is down or doesn't know the SKU. */
  catalogEntryView?: CatalogEntryView;
  /** Both are added by the cart page: the product that the SKU belongs to, and the breadcrumb trail to that product. */
  catalogEntryViewProductBean?: CatalogEntryView;
  breadCrumView?: string | null;
}

/** A discount or a charge. */
export interface OrderAdjustment {
  amount: string;
  description: string;
  /** "OrderItem" when it belongs to a line. */
  displayLevel: string;
  [field: string]: unknown;
}

/**
 * "P": still the customer's cart; "M": waits for its payment; "C": paid; "R": being prepared; "S": sent; "D": delivered;
 * "X": cancelled.
 */
export type OrderStatus = 'P' | 'M' | 'C' | 'R' | 'S' | 'D' | 'X';

/** The open cart, a placed order, or an entry of the order history. Amounts are decimal strings. */
export interface Order {
  orderId: string;
  orderStatus?: OrderStatus;
  buyerId?: string;
  storeUniqueID?: string;
  lastUpdateDate?: string;
  grandTotal?: string;
  totalProductPrice?: string;
  totalAdjustment?: string;
  totalShippingCharge?: string;
  adjustment?: OrderAdjustment[];
  promotionCode?: PromotionCode[];
  paymentInstruction?: PaymentInstruction[];
  /** Not empty when the delivery can be tracked. */
  x_field3?: string;
  orderItem?: OrderItem[];

  /** Both are added by `findByOrderId`: null when there is none, undefined when it can't be loaded now. */
  tracking?: OrderTracking | null;
  refund?: Refund | null;
}

/** Returned for an empty cart when that isn't treated as an error. */
export interface EmptyCart {
  status: 204;
  orderItem?: undefined;
}

/**
 * Returned after a change of the cart that was made, before the cart is read, or if it can't be read at the moment. Its
 * lines, if there are any, have the right quantities, but not all product data, and the sums are old.
 */
export interface UnreadCart extends Partial<Order> {
  status: 0;
}

export type ChangedCart = (Order | EmptyCart | UnreadCart) & {
  /** Added by `addOrderItem`. */
  responseAddCart?: AddToCartAnswer;
};

export interface AddToCartAnswer {
  orderId?: string;
  /** The added line comes first. */
  orderItem?: { orderItemId: string }[];
}

/** A line to add to the cart. */
export interface NewOrderItem {
  productId: string;
  partNumber?: string;
  quantity: string | number;
}

/** Changes the quantity of a line or, with a `productId`, replaces its SKU. */
export interface OrderItemChange {
  orderItemId: string;
  quantity?: string | number;
  productId?: string;
  partNumber?: string;
  /** Whoever may try to change the size again passes the same object each time. Then no size stays by mistake. */
  attempts?: SizeAttempts;
  /** Changes the size only if an earlier try has added the new one already. */
  ifAdded?: boolean;
}

export interface SizeAttempts {
  /** The other lines of the cart, as they were before the first try. */
  others?: OrderItem[];
  /** The SKUs that were sent to be added. */
  tried: string[];
}

export interface ShippingInfo {
  orderItem: { addressId: string; orderItemId: string; shipModeId: string }[];
}

export interface PromotionCode {
  code: string;
}

export interface PromotionCodesAnswer {
  promotionCode?: PromotionCode[];
}

export interface Coupon {
  id: number | string;
  code: string;
  store_id: string | number;
  /** These three are HTML. */
  title?: string;
  subtitle?: string;
  long_descripcion?: string;
  image?: string;
  /** A date, ready to display. */
  expiration?: string;
  [field: string]: unknown;
}

/** The customer's coupon wallet. */
export interface CouponsAnswer {
  /** 0 means success. */
  error: number;
  /** The error message. */
  msg?: string;
  cupones?: Coupon[];
}

/** The stock of one SKU. */
export interface StockRecord {
  response?: { currentlyAvailable?: number | string; buyable?: boolean; [field: string]: unknown }[];
  /** Added by the facade. */
  productId?: string;
}

export interface OrderHistoryAnswer {
  recordSetCount?: number | string;
  Order?: Order[];
}

export interface ShipmentProduct {
  product_code: string;
  description: string;
  generic: string;
  color: string;
  size: string;
  quantity: number;
  quantity_products_invoiced: number;
  quantity_denied: number;
}

export interface Shipment {
  stage?: string;
  estimated_date_at?: string | null;
  guide_number: string | null;
  courier: string;
  products: ShipmentProduct[];
}

export interface OrderTracking {
  shipments?: Shipment[];
  /** The courier's events. */
  trackings?: { stage?: string; [field: string]: unknown }[];
}

/** Which items of an order can be returned, and which were. The keys of both records are `orderItemId`s. */
export interface Refund {
  /** 0: nothing can be returned; 1: a return can be requested; 2: a return is in progress. */
  codeDevolution: number;
  returnItemsQty?: Record<string, { returnable: number; notReturnable: number }>;
  /** `size` is the new size for an exchange, else "N/A". */
  returnedItems?: Record<string, { reason: string; type: string; size: string; comments: string }>;
  fechaCreacion?: string;
  /** Whether the shipping label can be downloaded and the instructions can be sent by e-mail. */
  canDownloadGuia?: boolean;
  /** The shipping label: a PDF in Base64. */
  pdf?: string;
}

/** A line that the customer wants to return. */
export interface ReturnLine {
  orderItemId: string;
  reason: string;
  comments: string;
  tipoDevolucion: string;
  quantity: number;
  /** The new size for an exchange, else "0". */
  size: string;
}
