import type { Order, OrderItem, ShipmentProduct } from '../records/cart';
import type { CatalogEntryView } from '../records/catalogue';

/**
 * Adds the name and the size to the lines whose product has left the catalogue: the courier still knows them. `size` is
 * the name of that attribute. If the courier's record isn't as it should be, the order stays as it is.
 */
export function withSentProducts(order: Order, size: string): Order {
  try {
    return addNames(order, size);
  } catch {
    return order;
  }
}

function addNames(order: Order, size: string): Order {
  const lines = order.orderItem ?? [];
  const lineOf = lineFinder(lines);
  const products = order.tracking?.shipments?.flatMap((shipment) => shipment.products ?? []) ?? [];
  const sent = new Map(products.map((product) => [lineOf(product.product_code), product]));
  const entryOf = (line: OrderItem, product?: ShipmentProduct): CatalogEntryView | undefined =>
    product && {
      uniqueID: line.productId,
      partNumber: line.partNumber,
      name: product.description,
      catalogEntryTypeCode: 'ItemBean',
      attributes: [{ identifier: size, values: [{ value: product.size }] }],
    };
  const orderItem = lines.map((line) =>
    line.catalogEntryView ? line : { ...line, catalogEntryView: entryOf(line, sent.get(line)) },
  );
  return { ...order, orderItem };
}

/** Couriers change the part numbers, but keep the beginning and the last three characters. */
export function lineFinder(lines: OrderItem[]): (code?: string) => OrderItem | undefined {
  const found = new Map<string, OrderItem | undefined>();
  return (code) => {
    if (!code) return undefined;
    if (!found.has(code)) {
      const [head, tail] = [code.slice(0, -3), code.slice(-3)];
      const taken = [...found.values()];
      const fits = (line: OrderItem) => line.partNumber?.includes(head) && line.partNumber.endsWith(tail);
      found.set(
        code,
        lines.find((line) => !taken.includes(line) && fits(line)),
      );
    }
    return found.get(code);
  };
}
