import type { Order, OrderStatus, OrderTracking, Refund, Shipment } from '../../src/services/api/records/cart.ts';
import { KZSTREET, products, QUENFORTA, type Sku } from './catalogue.ts';
import { DAY, dayInMexico } from './days.ts';

/*
 * Ana's orders. In each chain she has at least one in every status:
 *
 *   M  waits for payment in cash   no delivery record
 *   C  paid                        no delivery record
 *   R  being prepared              a delivery record without parcels
 *   S  on its way                  two parcels: one isn't sent yet, the other lacks a unit that was out of stock
 *   D  delivered                   three orders: it can be returned, a return is requested, or it is too late to return
 *   X  cancelled
 */
export interface SampleOrder {
  storeId: string;
  status: OrderStatus;
  daysAgo: number;
  /** Each line: the SKU and its quantity. */
  lines: [Sku, number][];
  payMethodId: string;
  codes?: string[];
  delivery?: 'prepared' | 'sent' | 'delivered';
  /** 0: can't be returned, 1: can be returned, 2: a return is requested. */
  codeDevolution: number;
}

const plan: Omit<SampleOrder, 'storeId' | 'lines'>[] = [
  { status: 'M', daysAgo: 0, payMethodId: 'Efectivo', codeDevolution: 0 },
  { status: 'C', daysAgo: 1, payMethodId: 'BanamexEVO', codeDevolution: 0, codes: ['A/B 10'] },
  { status: 'R', daysAgo: 2, payMethodId: 'PayPalExpress', codeDevolution: 0, delivery: 'prepared' },
  { status: 'S', daysAgo: 4, payMethodId: 'MercadoPagoMSI', codeDevolution: 0, delivery: 'sent' },
  { status: 'D', daysAgo: 11, payMethodId: 'BanamexEVO', codeDevolution: 1, delivery: 'delivered' },
  { status: 'D', daysAgo: 19, payMethodId: 'TarjetaClub', codeDevolution: 2, delivery: 'delivered' },
  { status: 'D', daysAgo: 75, payMethodId: 'PayPalExpress', codeDevolution: 0, delivery: 'delivered' },
  { status: 'X', daysAgo: 96, payMethodId: 'Efectivo', codeDevolution: 0 },
];

export const sampleOrders: SampleOrder[] = [QUENFORTA, KZSTREET].flatMap((storeId) => {
  const skus = products
    .filter((product) => product.storeId === storeId && product.picture && product.price && !product.cashPrice)
    .flatMap(({ skus }) => skus.find(({ stock }) => stock > 3) ?? []);
  return plan.map((order, index): SampleOrder => {
    const at = (place: number) => skus[(index * 17 + place * 5) % skus.length]!;
    const lines: [Sku, number][] = [
      [at(1), order.delivery === 'sent' ? 2 : 1],
      ...(index % 3 === 2 ? [] : ([[at(2), 1]] as [Sku, number][])),
    ];
    return { ...order, storeId, lines, daysAgo: order.daysAgo + (storeId === KZSTREET ? 3 : 0) };
  });
});

const COURIER = 'Rutas del Norte';
const DELIVERY_DAYS = 6;

/** The delivery record, with one parcel for each product; null when there is none yet. */
export function deliveryOf({ lines, delivery }: SampleOrder, placed: Date, orderId: string): OrderTracking | null {
  if (!delivery) return null;
  if (delivery === 'prepared') return { shipments: [], trackings: [{ stage: 'Pedido en preparación' }] };
  const day = (days: number) => new Date(placed.getTime() + days * DAY).toISOString();
  const shipments = lines.map(([sku, quantity], index): Shipment => {
    const waits = delivery === 'sent' && index > 0;
    const denied = delivery === 'sent' && quantity > 1 ? 1 : 0;
    const [generic = '', color = ''] = sku.product.partNumber.replace(/^00/, '').split('-');
    return {
      stage: delivery === 'delivered' ? 'Pedido entregado' : waits ? 'Pedido en preparación' : 'Pedido en camino',
      estimated_date_at: waits ? null : day(DELIVERY_DAYS),
      guide_number: waits ? null : `RN${orderId}${index + 1}`,
      courier: COURIER,
      products: [
        {
          product_code: sku.partNumber,
          description: sku.product.name,
          generic,
          color,
          size: sku.size,
          quantity,
          quantity_products_invoiced: quantity - denied,
          quantity_denied: denied,
        },
      ],
    };
  });
  return { shipments, trackings: shipments.map(({ stage }) => ({ stage })) };
}

/** Which lines of an order can be returned, and what has been returned, two days after the delivery. */
export function refundOf(codeDevolution: number, { orderId, orderItem = [], lastUpdateDate }: Order): Refund {
  const returnable = codeDevolution === 1 ? 1 : 0;
  const orderItemIds = orderItem.map(({ orderItemId }) => orderItemId);
  const [first = ''] = orderItemIds;
  return {
    codeDevolution,
    returnItemsQty: Object.fromEntries(orderItemIds.map((id) => [id, { returnable, notReturnable: 1 - returnable }])),
    ...(codeDevolution === 2 && {
      returnedItems: {
        [first]: { reason: 'No me quedó la talla', type: 'Cambio por otra talla', size: '27', comments: 'Me aprieta.' },
      },
      ...requested(new Date(Date.parse(lastUpdateDate!) + (DELIVERY_DAYS + 2) * DAY), orderId),
    }),
  };
}

export const requested = (date: Date, orderId: string) => ({
  fechaCreacion: dayInMexico(0, date).split('-').reverse().join('/'),
  canDownloadGuia: true,
  pdf: label(`Devolución del pedido ${orderId}`),
});

/** The label for the parcel: a PDF with one line of text, in Base64. */
function label(text: string): string {
  const content = `BT /F1 20 Tf 60 700 Td (${text}) Tj ET`;
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>',
    `<</Length ${content.length}>>stream\n${content}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica/Encoding/WinAnsiEncoding>>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj${object}endobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const start = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  file += `trailer<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${start}\n%%EOF`;
  return Buffer.from(file, 'latin1').toString('base64');
}
