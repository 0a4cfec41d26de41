interface Method {
  /** Its name in the dictionary keys "payMethodId-<name>". */
  name: string;
  description: string;
  /** The name that the app shows. */
  alias: string;
  /** Whether the payment page offers it. */
  offered: boolean;
}

/** The ways to pay, by their id on the commerce server (`payMethodId`). */
export const paymentMethods: Record<string, Method> = {
  BanamexEVO: { name: 'banamexevo', description: 'Tarjeta bancaria', alias: 'Tarjeta bancaria', offered: true },
  MercadoPagoMSI: { name: 'mercadopagomsi', description: 'Mercado Pago', alias: 'Mercado Pago', offered: true },
  PayPalExpress: { name: 'paypalexpress', description: 'PayPal', alias: 'PayPal', offered: true },
  Aplazo: { name: 'aplazo', description: 'Aplazo', alias: 'Aplazo', offered: true },
  Efectivo: { name: 'efectivo', description: 'Efectivo', alias: 'Efectivo', offered: true },
  KzValeElectronico: {
    name: 'kzvaleelectronico',
    description: 'kzvale electrónico',
    alias: 'kzvale electrónico',
    offered: true,
  },
  TarjetaClub: { name: 'tarjetaclub', description: 'Tarjeta kzcard', alias: 'Tarjeta kzcard', offered: true },
  BillMeLater: { name: 'pagoentienda', description: 'Pago en tienda', alias: 'Pago en tienda', offered: true },
  ClubKzPuntos: { name: 'clubkzpuntos', description: 'Puntos club kz', alias: 'Puntos club kz', offered: false },
  // These three are on the earlier payment page only.
  MercadoPago: {
    name: 'mercadopago',
    description: 'Mercado Pago',
    alias: 'Mercado Pago, a un solo cargo',
    offered: true,
  },
  PayPalPlus: { name: 'paypalplus', description: 'PayPal Plus', alias: 'Tarjeta con PayPal', offered: true },
  Banamex: {
    name: 'banamex',
    description: 'Tarjeta bancaria',
    alias: 'Tarjeta en la página del banco',
    offered: true,
  },
  PayPal: { name: 'paypal', description: 'PayPal', alias: 'PayPal', offered: false },
};

/** The dictionary entries for the ways to pay. */
export const paymentMethodTexts = Object.fromEntries(
  Object.entries(paymentMethods).flatMap(([id, { name, alias, offered }]) => [
    [`payMethodId-${name}`, id],
    [`paymentMethodName-${id}`, offered ? '1' : '0'],
    [`paymentMethodName-${id}-alias`, alias],
    [`categorias-restringidas-${id}`, 'use-default'],
    [`codigo-promociones-restringidos-${id}`, 'use-default'],
    [`monto-maximo-compra-${id}`, id === 'Efectivo' ? '10000' : 'use-default'],
  ]),
);
