import type { GeoNode } from '../../src/services/api/records/address.ts';
import type { PhysicalStore } from '../../src/services/api/records/store.ts';
import { KZSTREET, QUENFORTA } from './catalogue.ts';
import { between } from './catalogue/dice.ts';

/** The cities of each state. */
const states: Record<string, Record<string, [lat: number, lng: number]>> = {
  Aguascalientes: { Aguascalientes: [21.8818, -102.2916] },
  'Baja California': { Mexicali: [32.6245, -115.4523], Tijuana: [32.5149, -117.0382] },
  'Baja California Sur': { 'La Paz': [24.1426, -110.3128] },
  Campeche: { Campeche: [19.8301, -90.5349] },
  Chiapas: { 'Tuxtla Gutiérrez': [16.7516, -93.1161] },
  Chihuahua: { Chihuahua: [28.6353, -106.0889], 'Ciudad Juárez': [31.6904, -106.4245] },
  'Ciudad de México': {
    Cuauhtémoc: [19.4326, -99.1332],
    'Benito Juárez': [19.3806, -99.1612],
    Coyoacán: [19.3467, -99.1617],
    Iztapalapa: [19.3574, -99.0671],
  },
  Coahuila: { Saltillo: [25.4383, -100.9737], Torreón: [25.5428, -103.4068] },
  Colima: { Colima: [19.2452, -103.7241] },
  Durango: { Durango: [24.0277, -104.6532] },
  'Estado de México': { Toluca: [19.2826, -99.6557], Naucalpan: [19.4785, -99.2396], Ecatepec: [19.6018, -99.0507] },
  Guanajuato: { Guanajuato: [21.019, -101.2574], León: [21.125, -101.686] },
  Guerrero: { Chilpancingo: [17.5506, -99.5024], Acapulco: [16.8531, -99.8237] },
  Hidalgo: { Pachuca: [20.1011, -98.7591] },
  Jalisco: { Guadalajara: [20.6597, -103.3496], Zapopan: [20.7236, -103.3848], Tlaquepaque: [20.6409, -103.2933] },
  Michoacán: { Morelia: [19.706, -101.195] },
  Morelos: { Cuernavaca: [18.9242, -99.2216] },
  Nayarit: { Tepic: [21.5042, -104.8946] },
  'Nuevo León': {
    Monterrey: [25.6866, -100.3161],
    'San Pedro Garza García': [25.6579, -100.4022],
    Guadalupe: [25.6768, -100.2565],
  },
  Oaxaca: { 'Oaxaca de Juárez': [17.0732, -96.7266] },
  Puebla: { Puebla: [19.0414, -98.2063] },
  Querétaro: { Querétaro: [20.5888, -100.3899] },
  'Quintana Roo': { Chetumal: [18.5001, -88.2961], Cancún: [21.1619, -86.8515] },
  'San Luis Potosí': { 'San Luis Potosí': [22.1565, -100.9855] },
  Sinaloa: { Culiacán: [24.8091, -107.394], Mazatlán: [23.2494, -106.4111] },
  Sonora: { Hermosillo: [29.073, -110.9559] },
  Tabasco: { Villahermosa: [17.9895, -92.9475] },
  Tamaulipas: { 'Ciudad Victoria': [23.7369, -99.1411], Tampico: [22.2331, -97.8611] },
  Tlaxcala: { Tlaxcala: [19.3182, -98.2375] },
  Veracruz: { Xalapa: [19.5438, -96.9102], Veracruz: [19.1738, -96.1342] },
  Yucatán: { Mérida: [20.9674, -89.5926] },
  Zacatecas: { Zacatecas: [22.7709, -102.5832] },
};

export interface Place extends GeoNode {
  children: Place[];
}

const node = (uniqueID: number, name: string, children: Place[] = []): Place => ({
  uniqueID: `${uniqueID}`,
  name,
  Description: [{ shortDescription: name }],
  children,
});

/** The country, with its states and their cities as `children`. */
export const mexico = node(
  10000,
  'México',
  Object.entries(states).map(([state, cities], index) =>
    node(
      10100 + index,
      state,
      Object.keys(cities).map((city, place) => node(20000 + index * 20 + place, city)),
    ),
  ),
);

/** The cities that the map's search finds. */
export const cities = Object.entries(states).flatMap(([state, all]) =>
  Object.entries(all).map(([city, [lat, lng]]) => ({ description: `${city}, ${state}, México`, lat, lng })),
);

type Row = [
  name: string,
  street: string,
  area: string,
  zip: string,
  city: string,
  state: string,
  lat: number,
  lng: number,
];

const main: Row[] = [
  [
    'Centro Madero',
    'Av. Francisco I. Madero 32',
    'Centro',
    '06000',
    'Cuauhtémoc',
    'Ciudad de México',
    19.4333,
    -99.1355,
  ],
  [
    'Plaza Mirador',
    'Av. Insurgentes Sur 1188',
    'Del Valle',
    '03100',
    'Benito Juárez',
    'Ciudad de México',
    19.3799,
    -99.1781,
  ],
  ['Galería Coapa', 'Calz. del Hueso 519', 'Los Girasoles', '04920', 'Coyoacán', 'Ciudad de México', 19.3046, -99.1262],
  [
    'Parque Satélite',
    'Cto. Centro Comercial 2251',
    'Ciudad Satélite',
    '53100',
    'Naucalpan',
    'Estado de México',
    19.5103,
    -99.2346,
  ],
  ['Portal Toluca', 'Paseo Tollocan 420', 'Santa Ana', '50160', 'Toluca', 'Estado de México', 19.2826, -99.6257],
  ['Andén Guadalajara', 'Av. Vallarta 3959', 'Don Bosco', '45049', 'Zapopan', 'Jalisco', 20.6777, -103.4057],
  ['Centro Tapatío', 'Av. Juárez 421', 'Centro', '44100', 'Guadalajara', 'Jalisco', 20.6748, -103.3504],
  ['Paseo Regio', 'Av. Morelos 610', 'Centro', '64000', 'Monterrey', 'Nuevo León', 25.6693, -100.3129],
  [
    'Valle Oriente',
    'Av. Lázaro Cárdenas 1000',
    'Valle Oriente',
    '66269',
    'San Pedro Garza García',
    'Nuevo León',
    25.6384,
    -100.3157,
  ],
  ['Portales Puebla', 'Blvd. Hermanos Serdán 270', 'Posadas', '72160', 'Puebla', 'Puebla', 19.0716, -98.2293],
  [
    'Antea Bernardo',
    'Blvd. Bernardo Quintana 4100',
    'San Pablo',
    '76125',
    'Querétaro',
    'Querétaro',
    20.6155,
    -100.3926,
  ],
  [
    'Plaza del Zapato',
    'Blvd. Adolfo López Mateos 1601',
    'Los Gavilanes',
    '37270',
    'León',
    'Guanajuato',
    21.1104,
    -101.6534,
  ],
  ['Gran Paseo Mérida', 'Calle 60 299', 'Revolución', '97115', 'Mérida', 'Yucatán', 21.0131, -89.6245],
  ['Río Tijuana', 'Paseo de los Héroes 9550', 'Zona Río', '22010', 'Tijuana', 'Baja California', 32.5296, -117.0217],
];

const street: Row[] = [
  ['Taller Roma', 'Calle Colima 176', 'Roma Norte', '06700', 'Cuauhtémoc', 'Ciudad de México', 19.4189, -99.1592],
  [
    'Azotea Centro',
    'Calle República de Uruguay 47',
    'Centro',
    '06000',
    'Cuauhtémoc',
    'Ciudad de México',
    19.4305,
    -99.1376,
  ],
  ['Chapultepec', 'Av. Chapultepec Sur 284', 'Americana', '44160', 'Guadalajara', 'Jalisco', 20.6708, -103.3689],
  ['Barrio Antiguo', 'Calle Padre Mier 860', 'Centro', '64000', 'Monterrey', 'Nuevo León', 25.6671, -100.3068],
  ['Los Sapos', 'Calle 6 Sur 410', 'Centro', '72000', 'Puebla', 'Puebla', 19.0411, -98.1939],
];

export interface Shop extends PhysicalStore {
  /** Store id of its chain. */
  chain: string;
  id: string;
}

export const shops: Shop[] = [
  ...main.map((row) => [QUENFORTA, row] as const),
  ...street.map((row) => [KZSTREET, row] as const),
].map(([chain, [name, line, area, postalCode, city, state, lat, lng]], index) => ({
  chain,
  id: `${501 + index}`,
  storeName: `${chain === KZSTREET ? 'KZS' : 'QUE'}-${501 + index}`,
  Description: [{ displayStoreName: name }],
  Attribute: [{ value: 'Lunes a sábado de 11:00 a 21:00<br>Domingo de 11:00 a 20:00' }],
  telephone1: `55 5555 0${100 + index}`,
  addressLine: [line, area],
  postalCode,
  city,
  stateOrProvinceName: state,
  country: 'México',
  latitude: `${lat}`,
  longitude: `${lng}`,
}));

/** Great-circle distance in kilometres. */
export function distance(shop: Shop, latitude: number, longitude: number): number {
  const rad = (degrees: number) => (degrees * Math.PI) / 180;
  const [lat, lng] = [Number(shop.latitude), Number(shop.longitude)];
  const a =
    Math.sin(rad(lat - latitude) / 2) ** 2 +
    Math.cos(rad(latitude)) * Math.cos(rad(lat)) * Math.sin(rad(lng - longitude) / 2) ** 2;
  return 2 * 6371 * Math.asin(Math.sqrt(a));
}

/** Units of a SKU in a shop. About every third shop has none. */
export const unitsInShop = (shop: Shop, skuPartNumber: string): number =>
  Math.max(0, between(-4, 8, `${shop.id} ${skuPartNumber}`));
