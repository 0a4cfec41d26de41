import type { Order } from '@services/api/records/cart';
import type { OnlineStoreSettings } from '@services/api/records/store';
import type { TranslateProvider } from '@services/foundation/translate';
import { formatNumber, toCents } from '@services/foundation/values';
import { centsToPay } from '@services/shop/order-sums';
import type { ResumenNavParams } from './records';

type Dictionary = Pick<TranslateProvider, 'instant'>;

/** Something that keeps an order from being paid with a method. */
export interface MethodProblem {
  /** Tells the customer what it is. */
  text: string;
  /** The promotion code that has to go. */
  code?: string;
}

const ANY = 'use-default';
const items = (list: string) => list.split(',').map((item) => item.trim());

/**
 * The most that can be paid with a method, in cents: infinite if there is no limit. Not a number if the shop wants a
 * limit but doesn't say which.
 */
export function limitOf(method: string, settings: OnlineStoreSettings | null, dictionary: Dictionary): number {
  const limited = dictionary.instant('monto-maximo-compra-metodos-inhabilitados');
  if (limited !== ANY && !items(limited).includes(method)) return Infinity;
  const usual = dictionary.instant(`monto-maximo-compra-${method}`);
  return usual === ANY ? NaN : toCents(settings?.[`MaxPermitAmount_${method}`] ?? usual);
}

/** What keeps the order from being paid as the customer chose. */
export function methodProblems(
  order: Order,
  { paymentMethod, clubkzPuntos }: Pick<ResumenNavParams, 'paymentMethod' | 'clubkzPuntos'>,
  settings: OnlineStoreSettings | null,
  dictionary: Dictionary,
): MethodProblem[] {
  const problems: MethodProblem[] = [];
  const advice = dictionary.instant('para-continuar-elige-otro-metodo-pago');

  const barred = dictionary.instant(`codigo-promociones-restringidos-${paymentMethod}`);
  const code = barred !== ANY && order.promotionCode?.find((each) => items(barred).includes(each.code))?.code;
  if (code) {
    problems.push({ text: `${dictionary.instant('codigo-promocion-no-permitido-en-metodo-pago')} ${advice}`, code });
  }

  const limit = limitOf(paymentMethod, settings, dictionary);
  if (centsToPay(order, clubkzPuntos.cents) > limit) {
    const text = dictionary.instant('este-metodo-acepta-pagos-de-hasta');
    problems.push({ text: `${text} ${formatNumber(limit / 100)}. ${advice}` });
  }
  return problems;
}

/** Whether the method accepts what is in the order. Some methods are for certain departments only. */
export function servesOrder(order: Order, method: string, dictionary: Dictionary): boolean {
  const departments = dictionary.instant(`categorias-restringidas-${method}`);
  if (departments === ANY) return true;
  const inOrder = (order.orderItem ?? []).flatMap(({ catalogEntryView }) =>
    [catalogEntryView?.parentCatalogGroupID ?? []].flat().map((id) => id.split('_')[2] ?? ''),
  );
  return items(departments).some((code) => inOrder.includes(code));
}

/** Whether every line of the order has a delivery address. Without that, the order can't be placed. */
export const hasAddress = (order: Order | null): order is Order =>
  !!order?.orderItem?.every(({ addressId }) => addressId);
