import { settings } from '../../settings';

/** How topic requests travel: as a POST of an envelope, or over the message broker. */
export const TRANSPORT_HTTP = 'HTTP';
export const TRANSPORT_MQTT = 'MQTT';
export type TransportMode = typeof TRANSPORT_HTTP | typeof TRANSPORT_MQTT;
/** The build's own way, and the default of every operation. */
export const TRANSPORT_MODE: TransportMode = settings.transport;

export const FAVORITO_NOTICIA = 1;
export const FAVORITO_PRODUCTO = 2;

const own = (topic: string) => ({
  req: `KZ/CLUBKZ/{cliendId}/${topic}/REQ`,
  resp: `KZ/CLUBKZ/{cliendId}/${topic}/RESP`,
});
const news = (kind: string) => ({
  req: `KZ/CLUBKZ/{cliendId}/WEBAPP/NOTICIAS_CMS_APP/REQ/${kind}`,
  resp: `KZ/CLUBKZ/{cliendId}/WEBAPP/NOTICIAS_CMS_APP/RESP/${kind}`,
});

/** What an installation asks on, and where its answers arrive. */
export const MqttTopics = {
  findKeywordSuggestionsByTerm: own('SUGGESTIONS/BYTERM'),
  findSuggestions: own('SUGGESTIONS/ITEMS'),
  findProductsBySearchTerm: own('PRODUCTS/BYTERM'),
  findProductsByCategory: own('PRODUCTS/BYCATEGORY'),
  s2creditDetails: own('CUSTOMER/DETAILS'),
  s2creditSearchCoupons: own('CUSTOMER/COUPONS'),
  s2creditSearchCoupon: own('CUSTOMER/COUPON'),
  razozEstadoCuenta: own('ACCOUNT/STATUS'),
  banners: own('WEBAPP/LISTADO_ATTRACTIONS'),
  noticias: news('LISTADO'),
  interesByUserId: own('WEBAPP/LISTADO_INTERESES_USUARIO'),
  registroUsuario: own('WEBAPP/USUARIOSV9/ALTA'),
  agregarInteres: own('WEBAPP/AGREGAR_INTERES'),
  eliminarInteres: own('WEBAPP/ELIMINAR_INTERESES'),
  historialCompras: own('ORDERS/HISTORY'),
  findByOrderId: own('ORDERS/BYID'),
  findProductsByIds: own('PRODUCTS/BYIDS'),
  noticiaById: news('NOTICIA'),
  tracking: own('WEBAPP/CMS_APP_UPDATE_LOCATION'),
  geofence: own('WEBAPP/LISTADO_GEOCERCAS'),
  topCategories: own('CATEGORIES/TOP'),
  categoryByUniqueIds: own('CATEGORIES/BYIDS'),
};
export type TopicKey = keyof typeof MqttTopics;

/** Answers that the broker sends to every installation alike. */
export const BroadcastTopics = {
  diccionario: 'KZ/CLUBKZ/WEBAPP/DICCIOONARIOS_CMS_RETURN',
  intereses: 'KZ/CLUBKZ/WEBAPP/INTERESES_CMS_RETURN',
};
export type BroadcastKey = keyof typeof BroadcastTopics;

/** The topic of an operation for this installation; null for one that isn't in the table. */
export function topicOf(key: string, kind: string, cliendId: string): string | null {
  const pair: Record<string, string> | undefined = Object.hasOwn(MqttTopics, key)
    ? MqttTopics[key as TopicKey]
    : undefined;
  return pair && Object.hasOwn(pair, kind) ? pair[kind].replace('{cliendId}', cliendId) : null;
}
