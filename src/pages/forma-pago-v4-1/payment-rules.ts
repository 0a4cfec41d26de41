import type { Order } from '@services/api/records/cart';
import type { OnlineStoreSettings } from '@services/api/records/store';
import type { TranslateProvider } from '@services/foundation/translate';
import { toCents } from '@services/foundation/values';

type Dictionary = Pick<TranslateProvider, 'instant'>;

const ANY = 'use-default';
const items = (list: string) => list.split(',').map((item) => item.trim());

/** The most that may be paid with a method, in cents; not a number hides the method, and infinity sets no limit. */
function highest(method: string, dictionary: Dictionary, settings: OnlineStoreSettings | null): number {
  const limited = dictionary.instant('monto-maximo-compra-metodos-inhabilitados');
  if (limited !== ANY && !items(limited).includes(method)) return Infinity;
  const text = dictionary.instant(`monto-maximo-compra-${method}`);
  return text === ANY ? NaN : toCents(settings?.[`MaxPermitAmount_${method}`] ?? text);
}

/** Whether this much can be paid with the method. */
export function fitsMethod(
  cents: number,
  method: string,
  dictionary: Dictionary,
  settings: OnlineStoreSettings | null,
): boolean {
  return cents <= highest(method, dictionary, settings);
}

/** Whether the order holds a promotion code that doesn't go with the method. */
export function hasBarredCode(order: Order, method: string, dictionary: Dictionary): boolean {
  const barred = dictionary.instant(`codigo-promociones-restringidos-${method}`);
  return barred !== ANY && !!order.promotionCode?.some(({ code }) => items(barred).includes(code));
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
