/** How topic requests travel: as a POST of an envelope, or over the message broker. */
export const TRANSPORT_HTTP = 'HTTP';
export const TRANSPORT_MQTT = 'MQTT';
export type TransportMode = typeof TRANSPORT_HTTP | typeof TRANSPORT_MQTT;

export const FAVORITO_NOTICIA = 1;
export const FAVORITO_PRODUCTO = 2;

/** The operation of each topic below "KZ/CLUBKZ/{cliendId}/". */
const inst = (topic: string) => ({
  req: `KZ/CLUBKZ/{cliendId}/${topic}/REQ`,
  resp: `KZ/CLUBKZ/{cliendId}/${topic}/RESP`,
});
const news = (kind: string) => ({
  req: `KZ/CLUBKZ/{cliendId}/WEBAPP/NOTICIAS_CMS_APP/REQ/${kind}`,
  resp: `KZ/CLUBKZ/{cliendId}/WEBAPP/NOTICIAS_CMS_APP/RESP/${kind}`,
});

/** What an installation asks on, and where its answers arrive. */
export const MqttTopics = {
  findKeywordSuggestionsByTerm: inst('SUGGESTIONS/BYTERM'),
  findSuggestions: inst('SUGGESTIONS/ITEMS'),
  findProductsBySearchTerm: inst('PRODUCTS/BYTERM'),
  findProductsByCategory: inst('PRODUCTS/BYCATEGORY'),
  s2creditDetails: inst('CUSTOMER/DETAILS'),
  s2creditSearchCoupons: inst('CUSTOMER/COUPONS'),
  s2creditSearchCoupon: inst('CUSTOMER/COUPON'),
  razozEstadoCuenta: inst('ACCOUNT/STATUS'),
  banners: inst('WEBAPP/LISTADO_ATTRACTIONS'),
  noticias: news('LISTADO'),
  interesByUserId: inst('WEBAPP/LISTADO_INTERESES_USUARIO'),
  registroUsuario: inst('WEBAPP/USUARIOSV9/ALTA'),
  agregarInteres: inst('WEBAPP/AGREGAR_INTERES'),
  eliminarInteres: inst('WEBAPP/ELIMINAR_INTERESES'),
  historialCompras: inst('ORDERS/HISTORY'),
  findByOrderId: inst('ORDERS/BYID'),
  findProductsByIds: inst('PRODUCTS/BYIDS'),
  noticiaById: news('NOTICIA'),
  tracking: inst('WEBAPP/CMS_APP_UPDATE_LOCATION'),
  geofence: inst('WEBAPP/LISTADO_GEOCERCAS'),
  topCategories: inst('CATEGORIES/TOP'),
  categoryByUniqueIds: inst('CATEGORIES/BYIDS'),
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
