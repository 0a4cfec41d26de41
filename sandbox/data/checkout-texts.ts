import { appVersion, on } from './app-version.ts';
import { KZDIRECTO, KZSTREET, QUENFORTA } from './catalogue.ts';
import { paymentMethodTexts } from './payment-methods.ts';

/** Dictionary entries for cart, delivery, payment, orders and returns. */
export const checkoutTexts: Record<string, string> = {
  // switches
  ...on(
    'activo-checkout-clubkz-card-v2',
    'activo-checkout-clubkz-puntos',
    'activo-validar-inventario-car-agregar-carrito',
    'activo-validar-inventario-car-ver-carrito',
    'activo-devoluciones-pedidos',
    'activo-tracking-pedidos',
    'activo-compra-como-invitado',
    'activo-pago-bancomer',
    'activo-sobreprecio',
  ),

  // points
  'equivalencia-puntos-dinero-clubkz-puntos': '0.1',

  // delivery
  [`shipModeId-${QUENFORTA}`]: '12302',
  [`shipModeId-${KZSTREET}`]: '12402',
  [`shipModeId-${KZDIRECTO}`]: '12502',

  // payment
  ...paymentMethodTexts,
  'monto-maximo-compra-metodos-inhabilitados': 'Efectivo',
  'metodos-pago-kz': 'KzValeElectronico,TarjetaClub,BillMeLater',
  ...Object.fromEntries(
    ['banamexevo', 'mercadopago', 'paypalexpress', 'aplazo', 'efectivo', 'kz'].map((name) => [
      `url-metodos-pago-${name}-logo`,
      `{origin}/img/pagos/${name}.svg`,
    ]),
  ),
  'logo-banamexevo-url': '{origin}/img/pagos/banamexevo.svg',
  'img-kzvale-logo-small': '{origin}/img/pagos/kz.svg',

  // bank card
  'banamex-merchant-id': 'SANDBOX',
  'cvv-tarjeta-url': '{origin}/img/pagos/cvv.svg',

  // Mercado Pago, PayPal, Aplazo
  [`script-sdkjs-mercadopago-${appVersion}`]: '{origin}/img/sdk/mercadopago.js',
  [`script-sdkjs-paypal-smart-button-${appVersion}`]: '{origin}/img/sdk/paypal.js',
  'script-sdkjs-paypalplus': '{origin}/img/sdk/paypalplus.js',
  'numero-aplazos-aplazo': '5',

  // store credit
  [`script-sdkjs-kzvaleelectronico-${appVersion}`]: '{origin}/img/sdk/kzvale.js',
  'tiempo-espera-minutos-kzvale-electronico': '10',

  // orders and their delivery
  'url-courier-track-Rutas del Norte': '{origin}/webapp/paginas/guia?numero={guide_number}',
  'prefix-carga-de-imagenes-de-url-construida-thumnail': '{origin}/img/wcsstore/fotos/',

  // returns
  'id-devolucion-por-talla': '1',
};
