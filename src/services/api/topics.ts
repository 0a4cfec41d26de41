import { settings } from '../../settings';

/** How topic requests are sent: as an HTTP POST, or over the message broker (MQTT). */
export const TRANSPORT_HTTP = 'HTTP';
export const TRANSPORT_MQTT = 'MQTT';
export type TransportMode = typeof TRANSPORT_HTTP | typeof TRANSPORT_MQTT;
/** What this build uses unless an operation says otherwise. */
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

/** The request and response topic of each operation. `{cliendId}` stands for the id of the installation. */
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
/** The operations that change something on the server. All others only ask. */
export const CHANGES: TopicKey[] = ['registroUsuario', 'agregarInteres', 'eliminarInteres', 'tracking'];

/** Topics on which the broker sends the same message to all installations. */
export const BroadcastTopics = {
  diccionario: 'KZ/CLUBKZ/WEBAPP/DICCIOONARIOS_CMS_RETURN',
  intereses: 'KZ/CLUBKZ/WEBAPP/INTERESES_CMS_RETURN',
};
export type BroadcastKey = keyof typeof BroadcastTopics;

/** Returns an operation's topic for an installation, or null when it isn't in the table. `kind` is "req" or "resp". */
export function topicOf(key: string, kind: string, cliendId: string): string | null {
  const pair: Record<string, string> | undefined = Object.hasOwn(MqttTopics, key)
    ? MqttTopics[key as TopicKey]
    : undefined;
  return pair && Object.hasOwn(pair, kind) ? pair[kind].replace('{cliendId}', cliendId) : null;
}
