import type { DayHours } from '@services/api/records/store';

/** In the order of `Date.getDay()`. */
const DAYS = ['domingo', 'lunes', 'martes', 'miércoles', 'jueves', 'viernes', 'sábado'];
const WHOLE_DAY = 24 * 60;

/** Returns the minutes since midnight for a time such as "09:30 PM". */
function minutes(time: string): number {
  const [, hour, minute, half] = /^(\d+):(\d+) (AM|PM)$/.exec(time) ?? [];
  return ((Number(hour) % 12) + (half === 'PM' ? 12 : 0)) * 60 + Number(minute);
}

/** Tells whether a store is open now, and when that changes. Returns null when the hours of the day aren't known. */
export function openingNow(hours: DayHours[], now: Date): { open: boolean; until: string } | null {
  const today = hours.find(({ day }) => day === DAYS[now.getDay()]);
  if (!today) return null;
  const time = now.getHours() * 60 + now.getMinutes();
  if (time < minutes(today.openAt)) return { open: false, until: `Abre a las ${today.openAt}` };
  // Midnight is 0 minutes, but here it means the end of the day.
  const open = time < (minutes(today.closeAt) || WHOLE_DAY);
  return { open, until: open ? `Cierra a las ${today.closeAt}` : 'Abre hasta mañana' };
}

/** Returns the hours of the six days after today. */
export function comingDays(hours: DayHours[], now: Date): DayHours[] {
  const today = hours.findIndex(({ day }) => day === DAYS[now.getDay()]);
  return [...hours.slice(today + 1), ...hours.slice(0, Math.max(today, 0))];
}
