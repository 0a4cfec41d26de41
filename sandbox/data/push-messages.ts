/*
 * Builds the push messages for the inbox in the format of the push service, with texts, a send
 * time and receivers. The data part tells the app what a tap concerns, such as a product, a search
 * or a chain's shop. The list is built anew on each call, so its times follow the clock while the
 * ids stay the same.
 */
import { NotificationType } from '../../src/services/engagement/notification-type.ts';
import { findProduct, KZSTREET, QUENFORTA } from './catalogue.ts';

/**
 * In seconds, because send_after is in seconds too.
 */
const DAY = 24 * 60 * 60;

/**
 * The receivers are spread into the message itself. Passing them replaces the default as a whole,
 * which is how one message goes to a single device and to no segment.
 */
const message = (
  id: string,
  title: string,
  text: string,
  data: Record<string, unknown>,
  send_after: number,
  receivers: object = { included_segments: ['All'] },
) => ({ id, headings: { en: title }, contents: { en: text }, data, send_after, ...receivers });

/**
 * All push messages, newest first. The inbox shows only those that were sent after the app's first launch, so most of
 * them are dated now.
 */
export function pushMessages() {
  // Rounded up, so that a message isn't dated before the moment of the call. Rounding 10.4 down to
  // 10 would place it before a first launch at 10.2, and the inbox would leave it out.
  const now = Math.ceil(Date.now() / 1000);
  const street = { store_id: KZSTREET };
  const main = { store_id: QUENFORTA };
  return [
    message(
      '6c1f0a7e-0001-4000-8000-000000000001',
      '¡Qué gusto verte!',
      'Aquí te avisamos de ofertas, pedidos y noticias.',
      { tipo_notificacion: NotificationType.INFO },
      now,
    ),
    message(
      '6c1f0a7e-0002-4000-8000-000000000002',
      'Los Brisa 3 bajaron de precio',
      'Tu próximo par para correr, con 25% menos. Hasta agotar tallas.',
      { tipo_notificacion: NotificationType.PRODUCT, product_id: findProduct('00006-001')!.id, ...main },
      now,
    ),
    message(
      '6c1f0a7e-0003-4000-8000-000000000003',
      'Nuevo en kzstreet',
      'Llegó la tanda de gorras numeradas. Dale una vuelta.',
      { tipo_notificacion: NotificationType.SEARCH, search_term: 'gorra', ...street },
      now,
    ),
    message(
      '6c1f0a7e-0004-4000-8000-000000000004',
      'Esta va para otro teléfono',
      'Solo la ve el aparato al que se envió.',
      { tipo_notificacion: NotificationType.INFO },
      now,
      { included_segments: [], include_player_ids: ['00000000-0000-4000-8000-0000000000aa'] },
    ),
    message(
      '6c1f0a7e-0005-4000-8000-000000000005',
      'Fin de semana de ofertas',
      'Hasta 40% en prendas con listón.',
      { tipo_notificacion: NotificationType.STORE, ...main },
      now - 20 * DAY,
    ),
  ];
}
