/*
 * Looks up a function by key and applies it to the record that the template passes in. The
 * functions are made once for each pipe and share its dictionary and catalogue readers. The pipe
 * is impure, so values are worked out again on change detection and follow changes made inside an
 * order.
 */
import { inject, Pipe, type PipeTransform } from '@angular/core';
import type { Order, OrderItem } from '@services/api/records/cart';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { TranslateProvider } from '@services/foundation/translate';
import { getCountItems, toCents } from '@services/foundation/values';
import { catalogueReader, getPrecioOferta } from '@services/shop/catalogue';
import { imageOperations } from '@services/shop/images';
import { centsToPay, savingsCents, subtotalCents } from '@services/shop/order-sums';

interface EspotEntry {
  description?: { thumbnail?: string }[];
}

type Figures = ReturnType<typeof cartFigures>;

/** Returns a value of a cart, an order, an order line or a product. The key says which one. */
@Pipe({ name: 'cartValue', pure: false })
export class CartValuePipe implements PipeTransform {
  private readonly figures = cartFigures();

  /**
   * The key decides which record type is accepted and which type is returned, so a new entry in
   * `cartFigures` is typed here without further work.
   */
  transform<K extends keyof Figures>(
    record: Parameters<Figures[K]>[0] | null | undefined,
    key: K,
  ): ReturnType<Figures[K]> | '-' {
    // Checks own keys only, so that an inherited name such as `toString` gives '-' too.
    if (!Object.hasOwn(this.figures, key)) return '-';
    const figure = this.figures[key] as (record: object) => ReturnType<Figures[K]>;
    // A missing record becomes an empty object, so each function must cope with absent fields:
    // `grandTotal` then gives '-' and `kzPuntosCanjeados` '0'.
    return figure(record ?? {});
  }
}

/**
 * Has to run in an injection context, as it does from the pipe's field, because it calls `inject`.
 */
function cartFigures() {
  const { getEntryAttr, nameWithSize } = catalogueReader();
  const { getImgProducto } = imageOperations();
  const dictionary = inject(TranslateProvider);

  const size = (entry?: CatalogEntryView) => (entry && getEntryAttr(entry, 'Talla')[0]?.value) ?? '-';
  /** The id of the payment method for club points. */
  const points = () => dictionary.setting('payMethodId-clubkzpuntos');
  // The id is read from the dictionary on each call, not kept from when the pipe was made. If
  // several payments match, the first one counts.
  const pointsPayment = (order: Order) => order.paymentInstruction?.find(({ payMethodId }) => payMethodId === points());

  return {
    'count-order-items': (order: Order) => getCountItems(order),
    'total-descuentos': (order: Order) => savingsCents(order) / 100,
    subtotal: (order: Order) => subtotalCents(order) / 100,
    /** The total without what is paid with points. */
    grandTotal(order: Order): string {
      const paid = pointsPayment(order);
      // Subtracts in whole cents to avoid rounding errors: 100010 less 20010 is 80000, which gives
      // '800'.
      return paid ? String(centsToPay(order, toCents(paid.piAmount)) / 100) : (order.grandTotal ?? '-');
    },
    kzPuntosCanjeados: (order: Order) => pointsPayment(order)?.piAmount ?? '0',
    piDescription: (order: Order) =>
      (order.paymentInstruction ?? [])
        .filter(({ payMethodId }) => payMethodId !== points())
        .map(({ piDescription }) => piDescription)
        .join(', '),

    /** Null for a state that has no text. */
    estatus: (order: Order) => dictionary.setting(`descripcion-status-${order.orderStatus}`),

    talla: (line: OrderItem) => size(line.catalogEntryView),
    disponibilidad: (line: OrderItem) => dictionary.instant(isAvailable(line) ? 'si' : 'no'),

    'talla-favoritos': size,
    'nombre-y-talla': nameWithSize,
    'precio-oferta': (entry: CatalogEntryView) => getPrecioOferta(entry),
    'img-producto-espot': (entry: EspotEntry) =>
      getImgProducto(`/wcsstore/ExtendedSitesCatalogAssetStore/${entry.description?.[0]?.thumbnail ?? '-'}`),
  };
}

/** Whether a line can be bought now. */
export function isAvailable(line: Pick<OrderItem, 'orderItemInventoryStatus' | 'catalogEntryView'>): boolean {
  // An available line whose product is absent doesn't count as available.
  return line.orderItemInventoryStatus === 'Available' && Boolean(line.catalogEntryView);
}
