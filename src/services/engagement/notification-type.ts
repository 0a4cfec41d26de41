/** What a push message opens when the user taps it. */
export const NotificationType = {
  INFO: 1,
  NEWS: 2,
  NOTICE: 3,
  PRODUCT: 4,
  STORE: 5,
  PRODUCT_OFFER: 6,
  SEARCH: 7,
} as const;

/** The data in our own push messages. */
export interface PushNotificationData {
  tipo_notificacion?: number;
  noticia_id?: string;
  store_id?: string | number;
  product_id?: string;
  search_term?: string;
}
