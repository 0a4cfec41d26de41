import { appVersion } from './app-version.ts';

interface Method {
  /** Its name in the dictionary keys "payMethodId-<name>". */
  name: string;
  /** The name that customers see, on the payment page and in the order. */
  description: string;
  /** False if the payment page doesn't offer it. */
  offered?: false;
  /** The customer pays after the order is placed. */
  later?: true;
}

/** The ways to pay, by their id on the commerce server (`payMethodId`). */
export const paymentMethods: Record<string, Method> = {
  BanamexEVO: { name: 'banamexevo', description: 'Tarjeta bancaria' },
  MercadoPagoMSI: { name: 'mercadopagomsi', description: 'Mercado Pago' },
  PayPalExpress: { name: 'paypalexpress', description: 'PayPal' },
  Aplazo: { name: 'aplazo', description: 'Aplazo' },
  Efectivo: { name: 'efectivo', description: 'Efectivo', later: true },
  KzValeElectronico: { name: 'kzvaleelectronico', description: 'kzvale electrónico' },
  TarjetaClub: { name: 'tarjetaclub', description: 'Tarjeta kzcard' },
  BillMeLater: { name: 'pagoentienda', description: 'Pago en tienda', later: true },
  ClubKzPuntos: { name: 'clubkzpuntos', description: 'Puntos club kz', offered: false },
  // These three are on the earlier payment page only.
  MercadoPago: { name: 'mercadopago', description: 'Mercado Pago, a un solo cargo' },
  PayPalPlus: { name: 'paypalplus', description: 'Tarjeta con PayPal' },
  Banamex: { name: 'banamex', description: 'Tarjeta en la página del banco' },
  PayPal: { name: 'paypal', description: 'PayPal', offered: false },
};

/** The dictionary entries for the ways to pay. */
export const paymentMethodTexts = Object.fromEntries(
  Object.entries(paymentMethods).flatMap(([id, { name, description, offered = true }]) => [
    [`payMethodId-${name}`, id],
    [`paymentMethodName-${id}`, offered ? '1' : '0'],
    [`paymentMethodName-${id}-${appVersion}`, '0'], // "1" if only this version offers it
    [`paymentMethodName-${id}-alias`, description],
    [`categorias-restringidas-${id}`, 'use-default'],
    [`codigo-promociones-restringidos-${id}`, 'use-default'],
    [`monto-maximo-compra-${id}`, id === 'Efectivo' ? '10000' : 'use-default'],
  ]),
);
