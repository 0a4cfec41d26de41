import type { Order, OrderItem, Shipment, ShipmentProduct } from '@services/api/records/cart';

export interface Parcel {
  /** When it should arrive, null when nobody knows yet; left out where no dates are told. */
  estimated?: string | null;
  /** How far it is, by the courier's word; left out where nothing is on its way. */
  stage?: string;
  guide?: string | null;
  /** The parcel itself, which its courier can follow. */
  shipment?: Shipment;
  /** A whole line of the order, or one piece with the line that it belongs to. */
  pieces: { line?: OrderItem; product?: ShipmentProduct }[];
}

const PROCESSED = 'Pedido procesado';

/** An order's delivery: each parcel that was sent, then what is still to come. */
export function parcelsOf({ orderItem = [], tracking }: Order): Parcel[] {
  const shipments = (tracking?.shipments ?? []).filter(({ products }) => products?.length);
  const lineOf = lineFinder(orderItem);
  const pieces = (products: ShipmentProduct[], count: (product: ShipmentProduct) => number) =>
    products.flatMap((product) =>
      Array.from({ length: Math.max(0, count(product)) }, () => ({ product, line: lineOf(product.product_code) })),
    );

  if (!tracking?.shipments?.length) {
    const stage = tracking ? tracking.trackings?.at(-1)?.stage : PROCESSED;
    const lines = orderItem.map((line) => ({ line }));
    return [{ estimated: null, pieces: [] }, ...(stage ? [{ stage, guide: null, pieces: lines }] : [])];
  }

  const sent = shipments.map((shipment) => ({
    estimated: shipment.estimated_date_at,
    stage: shipment.stage,
    guide: shipment.guide_number,
    shipment,
    pieces: pieces(shipment.products, (product) => product.quantity_products_invoiced),
  }));

  // A piece that one parcel was refused may have come in another
  const invoiced = (code: string) =>
    shipments
      .flatMap(({ products }) => products)
      .filter((product) => product.product_code === code)
      .reduce((sum, product) => sum + product.quantity_products_invoiced, 0);
  const pending = shipments
    .filter(({ products }) => products.some((product) => product.quantity_denied > 0))
    .map(({ products }) => pieces(products, (product) => product.quantity - invoiced(product.product_code)))
    .filter(({ length }) => length)
    .map((missing) => ({ stage: PROCESSED, guide: null, pieces: missing }));

  return [...sent, ...pending];
}

/** Couriers write a part number in their own way: its beginning and its last three characters are the same. */
function lineFinder(lines: OrderItem[]): (code: string) => OrderItem | undefined {
  const found = new Map<string, OrderItem | undefined>();
  return (code) => {
    if (!found.has(code)) {
      const [head, tail] = [code.slice(0, -3), code.slice(-3)];
      const taken = [...found.values()];
      const fits = (line: OrderItem) => line.partNumber.includes(head) && line.partNumber.endsWith(tail);
      found.set(
        code,
        lines.find((line) => !taken.includes(line) && fits(line)),
      );
    }
    return found.get(code);
  };
}
