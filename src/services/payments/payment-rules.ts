import type { Order } from '@services/api/records/cart';
import type { OnlineStoreSettings } from '@services/api/records/store';
import type { TranslateProvider } from '@services/foundation/translate';
import { toCents } from '@services/foundation/values';

type Dictionary = Pick<TranslateProvider, 'instant'>;

const ANY = 'use-default';
const items = (list: string) => list.split(',').map((item) => item.trim());

/** What the dictionary says is the most that may be paid with a method; null for one without a limit. */
function limitOf(method: string, dictionary: Dictionary): string | null {
  const limited = dictionary.instant('monto-maximo-compra-metodos-inhabilitados');
  if (limited !== ANY && !items(limited).includes(method)) return null;
  return dictionary.instant(`monto-maximo-compra-${method}`);
}

/** A method whose limit is switched off has no card of its own. */
export const hasCard = (method: string, dictionary: Dictionary) => limitOf(method, dictionary) !== ANY;

/** Whether this much can be paid with the method. */
export function fitsMethod(
  cents: number,
  method: string,
  dictionary: Dictionary,
  settings: OnlineStoreSettings | null,
): boolean {
  const limit = limitOf(method, dictionary);
  return limit === null || limit === ANY || cents <= toCents(settings?.[`MaxPermitAmount_${method}`] ?? limit);
}

/** The first promotion code of the order that doesn't go with the method. */
export function barredCode(order: Order, method: string, dictionary: Dictionary): string | undefined {
  const barred = dictionary.instant(`codigo-promociones-restringidos-${method}`);
  return barred === ANY ? undefined : order.promotionCode?.find(({ code }) => items(barred).includes(code))?.code;
}

/** Whether the method may pay for what is in the order: some are for certain departments only. */
export function servesOrder(order: Order, method: string, dictionary: Dictionary): boolean {
  const departments = dictionary.instant(`categorias-restringidas-${method}`);
  if (departments === ANY) return true;
  const inOrder = (order.orderItem ?? []).flatMap(({ catalogEntryView }) =>
    [catalogEntryView?.parentCatalogGroupID ?? []].flat().map((id) => id.split('_')[2] ?? ''),
  );
  return items(departments).some((code) => inOrder.includes(code));
}
