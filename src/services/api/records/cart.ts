import type { CatalogEntryView } from './catalogue';
import type { PaymentInstruction } from './payment';

/** One line of an order. Amounts and quantities are decimal texts. */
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

  /** Where the line is sent, copied from the address at the shipping step. */
  addressId?: string;
  shipModeId?: string;
  nickName?: string;
  addressLine?: string[];
  zipCode?: string;
  city?: string;
  state?: string;

  /** The SKU, added by the facade; absent when the search server doesn't know it. */
  catalogEntryView?: CatalogEntryView;
  /** The product that the SKU belongs to, and the way on which it was found; both are added by the cart page. */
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

/** The open cart, a placed order, or an entry of the history. Amounts are decimal texts. */
export interface Order {
  orderId: string;
  /** "M", "C" and "R": placed; "X": cancelled. */
  orderStatus?: string;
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
  /** Not empty when the order's delivery can be followed. */
  x_field3?: string;
  orderItem?: OrderItem[];

  /** Both are added when a placed order is read. */
  tracking?: OrderTracking | null;
  refund?: Refund | null;
  /** Added after something was put into the cart. */
  responseAddCart?: AddToCartAnswer;
}

/** Stands for a cart without lines where that is no failure. */
export interface EmptyCart {
  status: 204;
  orderItem?: undefined;
}

export interface AddToCartAnswer {
  orderId?: string;
  /** The added line comes first. */
  orderItem?: { orderItemId: string }[];
}

/** A line to put into the cart. */
export interface NewOrderItem {
  productId: string;
  partNumber?: string;
  quantity: string | number;
}

/** A line's new quantity or, with a product id, the SKU that takes its place. */
export interface OrderItemChange {
  orderItemId: string;
  quantity?: string | number;
  productId?: string;
  partNumber?: string;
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
  /** These three are markup. */
  title?: string;
  subtitle?: string;
  long_descripcion?: string;
  image?: string;
  /** As it is shown. */
  expiration?: string;
  [field: string]: unknown;
}

/** The customer's coupon wallet. */
export interface CouponsAnswer {
  /** 0 when it went well. */
  error: number;
  /** The reason when it didn't. */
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
  stage: string;
  estimated_date_at: string | null;
  guide_number: string | null;
  courier: string;
  products: ShipmentProduct[];
}

/** How an order's delivery goes. */
export interface OrderTracking {
  shipments?: Shipment[];
  /** The courier's events. */
  trackings?: { stage: string; [field: string]: unknown }[];
}

/** What can be, or has been, returned of an order. The records are keyed by `orderItemId`. */
export interface Refund {
  /** 0: nothing can be returned; 1: a return can be asked for; 2: one is under way. */
  codeDevolution: number;
  returnItemsQty?: Record<string, { returnable: number; notReturnable: number }>;
  /** `size` is the new size of an exchange, else "N/A". */
  returnedItems?: Record<string, { reason: string; type: string; size: string; comments: string }>;
  fechaCreacion?: string;
  /** The label and the mail with the instructions can be had. */
  canDownloadGuia?: boolean;
  /** The label, a PDF in Base64. */
  pdf?: string;
}

/** A line that the customer wants to return. */
export interface ReturnLine {
  orderItemId: string;
  reason: string;
  comments: string;
  tipoDevolucion: string;
  quantity: number;
  /** The new size when it is exchanged for another, else "0". */
  size: string;
}
