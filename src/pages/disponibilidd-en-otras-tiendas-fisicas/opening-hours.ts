import type { DayHours } from '@services/api/records/store';

/** By the number that a date gives its day. */
const DAYS = ['domingo', 'lunes', 'martes', 'miércoles', 'jueves', 'viernes', 'sábado'];
const WHOLE_DAY = 24 * 60;

/** Minutes since midnight of "09:30 PM". */
function minutes(time: string): number {
  const [, hour, minute, half] = /^(\d+):(\d+) (AM|PM)$/.exec(time) ?? [];
  return ((Number(hour) % 12) + (half === 'PM' ? 12 : 0)) * 60 + Number(minute);
}

/** Whether a store is open now, and until when it stays so. Null when the day's hours aren't known. */
export function openingNow(hours: DayHours[], now: Date): { open: boolean; until: string } | null {
  const today = hours.find(({ day }) => day === DAYS[now.getDay()]);
  if (!today) return null;
  const time = now.getHours() * 60 + now.getMinutes();
  if (time < minutes(today.openAt)) return { open: false, until: `Abre a las ${today.openAt}` };
  // A store may close at midnight.
  const open = time < (minutes(today.closeAt) || WHOLE_DAY);
  return { open, until: open ? `Cierra a las ${today.closeAt}` : 'Abre hasta mañana' };
}

/** The six days after today. */
export function comingDays(hours: DayHours[], now: Date): DayHours[] {
  const today = hours.findIndex(({ day }) => day === DAYS[now.getDay()]);
  return [...hours.slice(today + 1), ...hours.slice(0, Math.max(today, 0))];
}
