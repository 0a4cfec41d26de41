import dayjs from 'dayjs';
import 'dayjs/locale/es';

/** "$1,234.50" */
export const MONEY_FORMAT = '$0,0.00';
export const DATE_FORMAT_DMY = 'DD/MM/YYYY';
export const DATE_FORMAT_YMD = 'YYYY-MM-DD';

export type DateValue = string | number | Date | null | undefined;

/** What a server writes for a day without a time: in Mexico that moment belongs to the evening before. */
const MIDNIGHT = /T00:00:00(\.0+)?Z$/;

export const readDate = (date: DateValue) => dayjs(typeof date === 'string' ? date.replace(MIDNIGHT, '') : date);

/** A date in Spanish; now when there is none yet, "-" when it is no date. */
export function formatDate(date: DateValue, format = DATE_FORMAT_DMY): string {
  const read = readDate(date).locale('es');
  return read.isValid() ? read.format(format) : '-';
}
