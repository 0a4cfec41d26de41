/*
 * Answers a postal code lookup from two tables, without a network call. The first two digits
 * choose the state, and the full code then chooses a city with its neighbourhoods from the short
 * list of known codes. A code that isn't in that list gets the state's default city and the single
 * neighbourhood "Centro". Text that isn't exactly five digits gives an empty list, as does a code
 * below the first state's range.
 */
import type { Neighbourhood } from '../../src/services/api/records/address.ts';

/*
 * Every Mexican postal code works. Most have the single neighbourhood "Centro".
 *
 *   06700, 44100, 64000   several neighbourhoods
 *   37000                 a neighbourhood with brackets, a hyphen and full stops in a long name
 *   00123                 doesn't exist: no neighbourhood
 */
const known: Record<string, [city: string, ...neighbourhoods: string[]]> = {
  '03100': ['Benito Juárez', 'Del Valle Centro', 'Del Valle Norte', 'Insurgentes San Borja'],
  '04100': ['Coyoacán', 'Del Carmen'],
  '06600': ['Cuauhtémoc', 'Juárez'],
  '06700': ['Cuauhtémoc', 'Roma Norte', 'Roma Sur', 'Hipódromo'],
  '11560': ['Miguel Hidalgo', 'Polanco IV Sección', 'Polanco V Sección'],
  '37000': ['León', 'Centro', 'U.H. Infonavit Los Naranjos (1.ª Sección) - Oriente'],
  '44100': ['Guadalajara', 'Centro', 'Americana', 'Artesanos'],
  '45050': ['Zapopan', 'Chapalita', 'Ciudad de los Niños'],
  '64000': ['Monterrey', 'Centro', 'Obispado', 'Barrio Antiguo'],
  '72000': ['Puebla', 'Centro', 'El Carmen'],
};

/** Each state begins with the postal codes whose first two digits are `from`, and ends where the next begins. */
const states: [from: number, state: string, city: string][] = [
  [1, 'Ciudad de México', 'Cuauhtémoc'],
  [20, 'Aguascalientes', 'Aguascalientes'],
  [21, 'Baja California', 'Mexicali'],
  [23, 'Baja California Sur', 'La Paz'],
  [24, 'Campeche', 'Campeche'],
  [25, 'Coahuila', 'Saltillo'],
  [28, 'Colima', 'Colima'],
  [29, 'Chiapas', 'Tuxtla Gutiérrez'],
  [31, 'Chihuahua', 'Chihuahua'],
  [34, 'Durango', 'Durango'],
  [36, 'Guanajuato', 'León'],
  [39, 'Guerrero', 'Chilpancingo'],
  [42, 'Hidalgo', 'Pachuca'],
  [44, 'Jalisco', 'Guadalajara'],
  [50, 'Estado de México', 'Toluca'],
  [58, 'Michoacán', 'Morelia'],
  [62, 'Morelos', 'Cuernavaca'],
  [63, 'Nayarit', 'Tepic'],
  [64, 'Nuevo León', 'Monterrey'],
  [68, 'Oaxaca', 'Oaxaca'],
  [72, 'Puebla', 'Puebla'],
  [76, 'Querétaro', 'Querétaro'],
  [77, 'Quintana Roo', 'Cancún'],
  [78, 'San Luis Potosí', 'San Luis Potosí'],
  [80, 'Sinaloa', 'Culiacán'],
  [83, 'Sonora', 'Hermosillo'],
  [86, 'Tabasco', 'Villahermosa'],
  [87, 'Tamaulipas', 'Ciudad Victoria'],
  [90, 'Tlaxcala', 'Tlaxcala'],
  [91, 'Veracruz', 'Xalapa'],
  [97, 'Yucatán', 'Mérida'],
  [98, 'Zacatecas', 'Zacatecas'],
];

export function neighbourhoodsOf(code: string): Neighbourhood[] {
  // findLast takes the last row whose start isn't above the two digits, so the rows must stay in
  // ascending order. 45050 gives 45, which is past 44 but short of 50, so it is Jalisco. 00123
  // gives 0, below the first row, so no state is found.
  const state = /^\d{5}$/.test(code) ? states.findLast(([from]) => Number(code.slice(0, 2)) >= from) : undefined;
  if (!state) return [];
  const [, Estado, capital] = state;
  // The first item is the city and the rest are neighbourhoods. 45100 isn't a known code, so it
  // becomes Guadalajara with "Centro".
  const [city, ...names] = known[code] ?? [capital, 'Centro'];
  return names.map((Asentamiento) => ({ Asentamiento, Estado, Ciudad: city, Municipio: city }));
}
