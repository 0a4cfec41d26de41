/** In milliseconds. */
export const DAY = 24 * 60 * 60 * 1000;

/** The date in Mexico a number of days after today or after `from`, such as "2026-12-23". */
export const dayInMexico = (later = 0, from = new Date()) =>
  new Date(from.getTime() + later * DAY).toLocaleDateString('sv-SE', { timeZone: 'America/Mexico_City' });
