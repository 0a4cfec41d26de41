import { Pipe, type PipeTransform } from '@angular/core';
import { DATE_FORMAT_DMY, type DateValue, formatDate, readDate } from '../formats';

/** Mode 1 first moves the date to the end of its half of the month: the 15th or the last day. */
@Pipe({ name: 'dateFormat' })
export class DateFormatPipe implements PipeTransform {
  transform(date: DateValue, format = DATE_FORMAT_DMY, mode: 0 | 1 = 0): string {
    if (mode === 0) return formatDate(date, format);
    const day = readDate(date);
    return formatDate((day.date() <= 15 ? day.date(15) : day.endOf('month')).toDate(), format);
  }
}
