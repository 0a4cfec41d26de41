import { lineFinder } from '@services/api/facade/sent-products';
import type { Order, OrderItem, Shipment, ShipmentProduct } from '@services/api/records/cart';
import { piecesOf } from '@services/shop/order-sums';

export interface Parcel {
  /** The estimated date of delivery. Null when it isn't known yet, and undefined when no date is shown. */
  estimated?: string | null;
  /** The state of the delivery, as the courier names it. Undefined when no state is shown. */
  stage?: string;
  guide?: string | null;
  /** The data of a parcel that was sent, with which the customer can track it. */
  shipment?: Shipment;
  /** Either whole lines of the order, or single pieces, each with its share of the line that it belongs to. */
  pieces: { line?: OrderItem; product?: ShipmentProduct }[];
}

const PROCESSED = 'Pedido procesado';

/** Returns the parcels of an order, followed by the pieces that are still to be sent. */
export function parcelsOf({ orderItem = [], orderStatus, tracking }: Order): Parcel[] {
  const shipments = (tracking?.shipments ?? []).filter(({ products }) => products?.length);
  const lineOf = lineFinder(orderItem);
  const taken = new Map<OrderItem, number>();
  const nextPiece = (line?: OrderItem) => {
    if (!line) return undefined;
    const skipped = taken.get(line) ?? 0;
    taken.set(line, skipped + 1);
    return piecesOf(line, 1, skipped);
  };
  const pieces = (products: ShipmentProduct[], count: (product: ShipmentProduct) => number) =>
    products.flatMap((product) =>
      Array.from({ length: count(product) }, () => ({ product, line: nextPiece(lineOf(product.product_code)) })),
    );

  if (!tracking?.shipments?.length) {
    const lines = orderItem.map((line) => ({ line }));
    if (tracking === undefined) return [{ pieces: lines }]; // couldn't be loaded
    const event = tracking ? tracking.trackings?.at(-1) : {};
    const stage = orderStatus === 'M' ? undefined : (event?.stage ?? PROCESSED); // nothing happens before it is paid
    const whole = event ? [{ stage, guide: null, pieces: lines }] : [];
    return [{ estimated: null, pieces: [] }, ...whole];
  }

  const sent = shipments.map((shipment) => ({
    estimated: shipment.estimated_date_at ?? null,
    stage: shipment.stage ?? PROCESSED,
    guide: shipment.guide_number,
    shipment,
    pieces: pieces(shipment.products, (product) => product.quantity_products_invoiced),
  }));

  // A piece that is missing in one parcel may have been sent in another, or be missing there too. So count the pieces of
  // each product that were sent or are already listed as pending.
  const counts: Record<string, number> = {};
  const count = ({ product_code }: ShipmentProduct, pieces: number) => {
    counts[product_code] = (counts[product_code] ?? 0) + pieces;
    return pieces;
  };
  for (const product of shipments.flatMap(({ products }) => products))
    count(product, product.quantity_products_invoiced);
  const pending = shipments
    .filter(({ products }) => products.some((product) => product.quantity_denied > 0))
    .map(({ products }) =>
      pieces(products, (product) => count(product, Math.max(0, product.quantity - counts[product.product_code]))),
    )
    .filter(({ length }) => length)
    .map((missing) => ({ stage: PROCESSED, guide: null, pieces: missing }));

  const parcels = [...sent, ...pending];
  // If a parcel doesn't say what is in it, we show the lines without the state of their delivery.
  const listed = parcels.flatMap(({ pieces }) => pieces.map(({ line }) => line?.partNumber));
  const others = listed.includes(undefined) ? [] : orderItem.filter(({ partNumber }) => !listed.includes(partNumber));
  return others.length ? [...parcels, { pieces: others.map((line) => ({ line })) }] : parcels;
}
