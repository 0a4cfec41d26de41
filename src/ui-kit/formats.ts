import dayjs from 'dayjs';
import 'dayjs/locale/es';

/** "$1,234.50" */
export const MONEY_FORMAT = '$0,0.00';
export const DATE_FORMAT_DMY = 'DD/MM/YYYY';
export const DATE_FORMAT_YMD = 'YYYY-MM-DD';

export type DateValue = string | number | Date | null | undefined;

/** How the servers write a day without a time. Read as UTC, it would be the evening before in Mexico. */
const MIDNIGHT = /T00:00:00(\.0+)?Z$/;

export const readDate = (date: DateValue) =>
  dayjs(typeof date === 'string' ? date.replace(MIDNIGHT, '') : (date ?? null));

/** Formats a date in Spanish. Returns "-" if it is missing or invalid. */
export function formatDate(date: DateValue, format = DATE_FORMAT_DMY): string {
  const read = readDate(date).locale('es');
  return read.isValid() ? read.format(format) : '-';
}
