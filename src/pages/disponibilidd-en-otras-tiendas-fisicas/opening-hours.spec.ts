import { comingDays, openingNow } from './opening-hours';

const days = ['lunes', 'martes', 'miércoles', 'jueves', 'viernes', 'sábado', 'domingo'];
const hours = days.map((day) => ({ day, openAt: '11:00 AM', closeAt: day === 'sábado' ? '12:00 AM' : '09:00 PM' }));
/** 23 December 2026 is a Wednesday. */
const at = (day: number, time: string) => new Date(`2026-12-${day}T${time}`);

it.each([
  [23, '10:59', { open: false, until: 'Abre a las 11:00 AM' }],
  [23, '11:00', { open: true, until: 'Cierra a las 09:00 PM' }],
  [23, '20:59', { open: true, until: 'Cierra a las 09:00 PM' }],
  [23, '21:00', { open: false, until: 'Abre hasta mañana' }],
  [26, '23:30', { open: true, until: 'Cierra a las 12:00 AM' }],
])('knows whether a store is open on December %i at %s', (day, time, opening) => {
  expect(openingNow(hours, at(day, time))).toEqual(opening);
});

it('returns the hours of the next six days', () => {
  const coming = comingDays(hours, at(23, '12:00')).map(({ day }) => day);
  expect(coming).toEqual(['jueves', 'viernes', 'sábado', 'domingo', 'lunes', 'martes']);
});
