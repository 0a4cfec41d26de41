import type { PushNavigationRequest } from '../foundation/global-vars';

/** What a push message is about. `destinationOf` says where each kind leads. */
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

/** Returns where a push message leads when the user taps it: to a page or to the store home. Null if it leads nowhere. */
export function destinationOf(message?: PushNotificationData | null): PushNavigationRequest | null {
  const { tipo_notificacion, noticia_id, product_id, search_term } = message ?? {};
  switch (tipo_notificacion) {
    case NotificationType.STORE:
      return { goTo: null, data: {} };
    case NotificationType.PRODUCT:
    case NotificationType.PRODUCT_OFFER:
      return { goTo: 'DetalleProductoV4Page', data: { id: product_id } };
    case NotificationType.NEWS:
      return noticia_id ? { goTo: 'NoticiaV4Page', data: { id: noticia_id } } : null;
    case NotificationType.SEARCH:
      return { goTo: 'ProductosV4Page', data: { searchTerm: search_term } };
    default:
      return null;
  }
}
