import { inject, Pipe, type PipeTransform } from '@angular/core';
import type { Order, OrderItem } from '@services/api/records/cart';
import type { CatalogEntryView, Price } from '@services/api/records/catalogue';
import { catalogueOperations, getPrecioOferta } from '@services/shop/helper/catalogue';
import { imageOperations } from '@services/shop/helper/images';
import { TranslateProvider } from '@services/foundation/translate';
import { getCountItems, toCents } from '@services/foundation/values';

interface EspotEntry {
  description?: { thumbnail?: string }[];
}

type Figures = ReturnType<typeof cartFigures>;

/** Returns a value of a cart, an order, an order line or a product. The key says which one. */
@Pipe({ name: 'cartValue', pure: false })
export class CartValuePipe implements PipeTransform {
  private readonly figures = cartFigures();

  transform<K extends keyof Figures>(
    record: Parameters<Figures[K]>[0] | null | undefined,
    key: K,
  ): ReturnType<Figures[K]> | '-' {
    if (!Object.hasOwn(this.figures, key)) return '-';
    const figure = this.figures[key] as (record: object) => ReturnType<Figures[K]>;
    return figure(record ?? {});
  }
}

function cartFigures() {
  const { getEntryAttr } = catalogueOperations();
  const { getImgProducto } = imageOperations();
  const dictionary = inject(TranslateProvider);

  const size = (entry?: CatalogEntryView) => (entry && getEntryAttr(entry, 'Talla')[0]?.value) ?? '-';
  /** The id of the payment method for club points. */
  const points = () => dictionary.setting('payMethodId-clubkzpuntos');
  const pointsPayment = (order: Order) => order.paymentInstruction?.find(({ payMethodId }) => payMethodId === points());

  return {
    'count-order-items': (order: Order) => getCountItems(order),
    'total-descuentos': savings,
    subtotal,
    /** The total without what is paid with points. */
    grandTotal(order: Order): string {
      const paid = pointsPayment(order);
      return paid ? String((toCents(order.grandTotal) - toCents(paid.piAmount)) / 100) : (order.grandTotal ?? '-');
    },
    kzPuntosCanjeados: (order: Order) => pointsPayment(order)?.piAmount ?? '0',
    piDescription: (order: Order) =>
      (order.paymentInstruction ?? [])
        .filter(({ payMethodId }) => payMethodId !== points())
        .map(({ piDescription }) => piDescription)
        .join(', '),

    talla: (line: OrderItem) => size(line.catalogEntryView),
    disponibilidad: (line: OrderItem) => dictionary.instant(isAvailable(line) ? 'si' : 'no'),

    'talla-favoritos': size,
    'precio-oferta': (entry: CatalogEntryView) => getPrecioOferta(entry),
    'img-producto-espot': (entry: EspotEntry) =>
      getImgProducto(`/wcsstore/ExtendedSitesCatalogAssetStore/${entry.description?.[0]?.thumbnail ?? '-'}`),
  };
}

/** Whether a line can be bought now. */
export function isAvailable(line: Pick<OrderItem, 'orderItemInventoryStatus' | 'catalogEntryView'>): boolean {
  return line.orderItemInventoryStatus === 'Available' && Boolean(line.catalogEntryView);
}

/** A line's price for all its pieces, in cents; null when the catalogue has none. */
function lineCents({ catalogEntryView, quantity }: OrderItem, usage: Price['usage']): number | null {
  const cents = toCents(catalogEntryView?.price?.find((price) => price.usage === usage)?.value);
  return Number.isNaN(cents) ? null : cents * Number(quantity);
}

/** The sum of all discounts and offers, in pesos. The server sends discounts as negative amounts. */
function savings(order: Order): number {
  const offers = (order.orderItem ?? []).reduce((sum, line) => {
    const [list, offer] = [lineCents(line, 'Display'), lineCents(line, 'Offer')];
    return list === null || offer === null ? sum : sum + list - offer;
  }, 0);
  return (offers - (toCents(order.totalAdjustment) || 0)) / 100;
}

/** The sum of the list prices, in pesos. With electronics or unknown products, the sum that the server sends. */
function subtotal(order: Order): string | number {
  const lines = order.orderItem ?? [];
  const known = lines.every(({ catalogEntryView }) => catalogEntryView && !catalogEntryView.productoElectronico);
  if (!known) return order.totalProductPrice ?? '0';
  return lines.reduce((sum, line) => sum + (lineCents(line, 'Display') ?? lineCents(line, 'Offer') ?? 0), 0) / 100;
}
