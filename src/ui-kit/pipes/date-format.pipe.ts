import { Pipe, type PipeTransform } from '@angular/core';
import { DATE_FORMAT_DMY, type DateValue, formatDate, readDate } from '../formats';

/** Mode 1 answers the end of the date's fortnight: the 15th, or the last day of the month. */
@Pipe({ name: 'dateFormat' })
export class DateFormatPipe implements PipeTransform {
  transform(date: DateValue, format = DATE_FORMAT_DMY, mode: 0 | 1 = 0): string {
    if (mode === 0) return formatDate(date, format);
    const day = readDate(date);
    return formatDate((day.date() <= 15 ? day.date(15) : day.endOf('month')).toDate(), format);
  }
}
