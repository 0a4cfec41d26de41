/*
 * Holds the payment, instalment and return settings of the online shops, looked up by chain. Lists
 * are packed into strings, with commas between items and colons between fields, so a label can't
 * contain either. For example, 03:900:3 is plan 03 from 900 pesos over 3 months, and its label
 * stands under the same code in the next setting.
 */
import type { OnlineStoreSettings } from '../../src/services/api/records/store.ts';
import { KZSTREET, QUENFORTA } from './catalogue.ts';

const common: OnlineStoreSettings = {
  // number of payments:minimum price in pesos
  rango_quincenas_kzvale: '6:500,12:1500,18:3000,24:6000',
  not_allowed_for_redeem_card1: 'Aplazo',
  not_allowed_for_redeem_card2: 'Aplazo,PayPalExpress',
  noPermitidosAcumulacionCKZP: 'KzValeElectronico',
  noPermitidosCanjeCKZP: 'PayPalPlus',
  MinPermitAmount_Default: '10',
  mercadopagomsi: '1:0,3:900,6:1800,12:3600',
  mp_public_key: 'SANDBOX-PUBLIC-KEY',
  merchant_bnx: 'SANDBOX',
  'wc.url.banamex.evo': '/pasarela/version/73',
  numeroDePlazosAplazo: '5',
  // code:minimum price:months
  kzcard_msi_schedule: '00:0:1,03:900:3,06:1800:6',
  kzcard_msi_option_by_code: '00:A un solo cargo,03:3 meses sin intereses,06:6 meses sin intereses',
  wc_return_reason_product: '1:No me quedó la talla,2:No es lo que esperaba,3:Llegó dañado,4:Recibí otro producto',
  wc_preferencia_devolucion: '1:Cambio por otra talla,2:Devolución del dinero',
  'com.encuesta.tallas.url': '/webapp/paginas/encuesta/',
};

/**
 * Both chains share one object, so a change made through one shows in the other.
 */
export const storeSettings: Record<string, OnlineStoreSettings> = {
  [QUENFORTA]: common,
  [KZSTREET]: common,
};
