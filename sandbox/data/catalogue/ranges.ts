/*
 * Describes the goods of two stores as ranges, so that a few shared fields stand for many
 * products. A range combines its models with its looks: nine club caps in five looks make 45
 * products. Size lists, looks and several descriptions are shared between ranges, so one edit can
 * reach both stores. `ranges` has the same store ids as `departments` in categories.ts, and the
 * shelves repeat the names in that tree, so the two have to change together. The club wear is
 * generated from town names and exported apart from `ranges`.
 */
import * as looks from './looks.ts';
import type { Look } from './looks.ts';

/**
 * These words are also the keys that tie a range's sizes to its shelves. Keyword suggestions in
 * search.ts treat "Unisex" specially and leave out the "para ..." phrase for it.
 */
type Gender = 'Hombre' | 'Mujer' | 'Niños' | 'Unisex';

/** Models with the same colours, sizes and categories. */
export interface Range {
  /** First word of the product's name, as in "Tenis Brisa 3 azul cobalto". */
  noun: string;
  /**
   * Becomes a filter value in search.ts, in a filter that is sent but marked as not displayable.
   */
  family: 'Calzado' | 'Ropa' | 'Accesorios' | 'Electrónica';
  /** The brand of each model. */
  models: Record<string, string>;
  /**
   * Several ranges hold the same array, so code that reads it must not sort or change it in place.
   */
  looks: Look[];
  /**
   * May cover more genders than the range is sold for: `shoes` has four, but the Tablero Mid is on
   * shelves for Hombre alone. The reverse must not happen, as a gender with shelves needs its
   * sizes too.
   */
  sizes: Partial<Record<Gender, string[]>>;
  /** The categories by gender, each as "department/section/category". */
  shelves: Partial<Record<Gender, string[]>>;
  /**
   * Lowest price first. The amounts are on the scale of the price filter's steps, such as "1000 TO
   * 2000", whereas search.ts compares product prices in cents.
   */
  price: [low: number, high: number];
  /**
   * One description for all models and looks of the range, so it shouldn't mention a colour or a
   * model.
   */
  text: string;
  features: string[];
}

/**
 * The size list `letters` in search.ts spells this word out again. If the two differ, the size
 * filter can't place the value, because Number('Unitalla') is NaN.
 */
export const ONE_SIZE = 'Unitalla';

/**
 * Lists the sizes in half steps as text, both ends included. half(25, 30) has (30 - 25) * 2 + 1 =
 * 11 entries: "25", "25.5", "26" and so on up to "30". Whole sizes have no ".0", and the size
 * filter can sort them all with Number().
 */
const half = (from: number, to: number) =>
  Array.from({ length: (to - from) * 2 + 1 }, (_, step) => `${from + step / 2}`);
/**
 * Unisex spans the sizes of Mujer and Hombre, 22 to 30, which gives 17 entries. The lists overlap,
 * so "22" can stand for a shoe for Mujer, Niños or Unisex.
 */
const shoes = { Hombre: half(25, 30), Mujer: half(22, 26), Niños: half(17, 22), Unisex: half(22, 30) };
/**
 * Children's sizes are numbers and sort by value. A new letter size also needs a place in
 * `letters` in search.ts, which sets the order from small to large; without it the sort key would
 * be NaN.
 */
const clothes = {
  Hombre: ['CH', 'M', 'G', 'XG', '2XG'],
  Mujer: ['XCH', 'CH', 'M', 'G', 'XG'],
  Niños: ['4', '6', '8', '10', '12', '14'],
  Unisex: ['CH', 'M', 'G', 'XG'],
};
/**
 * Ranges with this list have to put their shelves under Unisex, the one gender it has.
 */
const oneSize = { Unisex: [ONE_SIZE] };

const runningText =
  'Ligeros desde el primer paso. La espuma de la media suela devuelve energía en cada zancada y el tejido deja pasar el aire, para que los kilómetros se sientan menos.';
/**
 * Shared by the low shoes of both stores, so it has to fit Plaza, Portales and Zaguán alike.
 */
const casualText =
  'Un clásico de barrio para todos los días: piel sintética que se limpia con un trapo húmedo, suela cosida y plantilla acolchada.';
const highText = 'Tobillo cubierto, suela firme y un perfil que se nota desde la otra banqueta.';
const hoodieText = 'Felpa afelpada por dentro, gorro doble y bolsa para las manos. Abriga sin pesar.';
/**
 * Used in both stores and for the club shirts, so an edit here changes more than a thousand
 * products.
 */
const teeText = 'Algodón peinado de gramaje medio, cuello que no se deforma y estampado que aguanta las lavadas.';
const shortText = 'Tela que seca rápido, cintura elástica con cordón y bolsas con cierre para las llaves.';
/**
 * Also describes the club caps. The limited caps of the second store have their own text instead.
 */
const capText = 'Cinco paneles, visera curva y broche ajustable. La banda interior absorbe el sudor.';
/**
 * Must stay true for the packs of 16, 20 and 22 litres that use it. The 32-litre pack has its own
 * text.
 */
const packText =
  'Compartimento acolchado para una computadora de 15 pulgadas, bolsa frontal con cierre y tirantes anchos.';

/**
 * A shelf has to match the names in categories.ts exactly, accents included. One gender may have
 * several: a jersey for Hombre is in "Hombre/Deportes/Fútbol" and in "Fútbol/Aficionados/Jerseys".
 * The department doesn't tell the gender either, since the Unisex backpacks are also in
 * "Niños/Regreso a clases/Mochilas".
 */
const main: Range[] = [
  {
    noun: 'Tenis',
    family: 'Calzado',
    models: { 'Brisa 3': 'Línea Norte', Ráfaga: 'Trote', 'Altura 5': 'Línea Norte' },
    looks: looks.runners,
    sizes: shoes,
    shelves: {
      Hombre: ['Hombre/Deportes/Running'],
      Mujer: ['Mujer/Deportes/Running'],
      Niños: ['Niños/Calzado/Running'],
    },
    price: [1299, 2799],
    text: runningText,
    features: ['Drop de 8 mm', 'Malla transpirable', 'Suela de caucho con agarre en mojado', 'Peso: 255 g por pieza'],
  },
  {
    noun: 'Tenis',
    family: 'Calzado',
    models: { Plaza: 'Barrio Once', Portales: 'Barrio Once' },
    looks: looks.lowTops,
    sizes: shoes,
    shelves: { Hombre: ['Hombre/Calzado/Casual'], Mujer: ['Mujer/Calzado/Casual'], Niños: ['Niños/Calzado/Casual'] },
    price: [899, 1699],
    text: casualText,
    features: ['Piel sintética', 'Plantilla removible', 'Suela cosida'],
  },
  {
    noun: 'Tenis',
    family: 'Calzado',
    models: { 'Tablero Mid': 'Duela' },
    looks: looks.highTops,
    sizes: shoes,
    shelves: { Hombre: ['Hombre/Deportes/Básquetbol', 'Básquetbol/Cancha/Tenis'] },
    price: [1599, 2999],
    text: 'Para cortar a la canasta y frenar en seco: tobillo sujeto, amortiguación firme y suela de espiga.',
    features: ['Corte medio', 'Suela de espiga', 'Refuerzo en la punta'],
  },
  {
    noun: 'Jersey',
    family: 'Ropa',
    models: { Gradas: 'Volea', Tribuna: 'Volea' },
    looks: looks.jerseys,
    sizes: clothes,
    shelves: {
      Hombre: ['Hombre/Deportes/Fútbol', 'Fútbol/Aficionados/Jerseys'],
      Mujer: ['Mujer/Deportes/Fútbol', 'Fútbol/Aficionados/Jerseys'],
      Niños: ['Niños/Ropa/Jerseys', 'Fútbol/Aficionados/Jerseys'],
    },
    price: [599, 1299],
    text: 'El jersey de los domingos. Tejido ligero que aleja el sudor, corte recto y escudo bordado.',
    features: ['100% poliéster reciclado', 'Secado rápido', 'Escudo bordado'],
  },
  {
    noun: 'Playera',
    family: 'Ropa',
    models: { Esquina: 'Barrio Once', Diario: 'Trote' },
    looks: looks.tees,
    sizes: clothes,
    shelves: { Hombre: ['Hombre/Ropa/Playeras'], Mujer: ['Mujer/Ropa/Playeras'], Niños: ['Niños/Ropa/Playeras'] },
    price: [249, 549],
    text: teeText,
    features: ['Algodón peinado', 'Cuello reforzado', 'Lavar a máquina con agua fría'],
  },
  {
    noun: 'Sudadera',
    family: 'Ropa',
    models: { Fuerza: 'Trote' },
    looks: looks.hoodies,
    sizes: clothes,
    shelves: { Hombre: ['Hombre/Ropa/Sudaderas'], Mujer: ['Mujer/Ropa/Sudaderas'] },
    price: [699, 1399],
    text: hoodieText,
    features: ['Felpa afelpada', 'Gorro con cordón', 'Bolsa canguro'],
  },
  {
    noun: 'Short',
    family: 'Ropa',
    models: { Vuelta: 'Trote', Cancha: 'Duela' },
    looks: looks.shorts,
    sizes: clothes,
    shelves: { Hombre: ['Hombre/Ropa/Shorts', 'Básquetbol/Cancha/Shorts'], Mujer: ['Mujer/Ropa/Shorts'] },
    price: [299, 699],
    text: shortText,
    features: ['Secado rápido', 'Cintura elástica', 'Bolsas con cierre'],
  },
  {
    noun: 'Balón de fútbol',
    family: 'Accesorios',
    models: { 'Volea N.º 5': 'Volea', 'Llano N.º 4': 'Volea' },
    looks: looks.footballs,
    sizes: oneSize,
    shelves: { Unisex: ['Fútbol/Equipo/Balones'] },
    price: [349, 1199],
    text: 'Bota parejo en pasto, tierra y sintético. Gajos termosellados y cámara que mantiene el aire.',
    features: ['Gajos termosellados', 'Cámara de butilo', 'Se entrega desinflado'],
  },
  {
    noun: 'Balón de básquetbol',
    family: 'Accesorios',
    models: { 'Duela N.º 7': 'Duela', 'Asfalto N.º 7': 'Duela' },
    looks: looks.basketballs,
    sizes: oneSize,
    shelves: { Unisex: ['Básquetbol/Equipo/Balones'] },
    price: [399, 999],
    text: 'Buen agarre aun con las manos sudadas y un bote que no sorprende, en duela o en la calle.',
    features: ['Cubierta de caucho compuesto', 'Tamaño oficial', 'Para interior y exterior'],
  },
  {
    noun: 'Mochila',
    family: 'Accesorios',
    models: { 'Ruta 22 L': 'Línea Norte', 'Recreo 16 L': 'Trote' },
    looks: looks.packs,
    sizes: oneSize,
    shelves: { Unisex: ['Accesorios/Para llevar/Mochilas', 'Niños/Regreso a clases/Mochilas'] },
    price: [599, 1499],
    text: packText,
    features: ['Porta laptop de 15 pulgadas', 'Tela que repele el agua', 'Bolsas laterales para botella'],
  },
  {
    noun: 'Gorra',
    family: 'Accesorios',
    models: { Vereda: 'Trote' },
    looks: looks.caps,
    sizes: oneSize,
    shelves: { Unisex: ['Accesorios/Para el sol/Gorras'] },
    price: [249, 449],
    text: capText,
    features: ['Secado rápido', 'Broche ajustable', 'Protección UV 50+'],
  },
  {
    noun: 'Reloj inteligente',
    family: 'Electrónica',
    models: { 'Pulso S2': 'Pulso' },
    looks: looks.watches,
    sizes: oneSize,
    shelves: { Unisex: ['Electrónica/Para entrenar/Relojes inteligentes'] },
    price: [1999, 4999],
    text: 'Cuenta pasos, mide el pulso y traza tu ruta con GPS. La batería dura hasta siete días.',
    features: ['GPS integrado', 'Resistente al agua hasta 50 m', 'Batería de 7 días', 'Garantía de un año'],
  },
  {
    noun: 'Bocina portátil',
    family: 'Electrónica',
    models: { 'Eco Mini': 'Pulso' },
    looks: looks.speakers,
    sizes: oneSize,
    shelves: { Unisex: ['Electrónica/Audio/Bocinas'] },
    price: [899, 1899],
    text: 'Cabe en la mochila y llena la cancha. Se conecta en segundos y aguanta salpicaduras.',
    features: ['12 horas de música', 'Resistente a salpicaduras', 'Garantía de un año'],
  },
  {
    noun: 'Audífonos',
    family: 'Electrónica',
    models: { 'Ritmo On': 'Pulso' },
    looks: looks.headphones,
    sizes: oneSize,
    shelves: { Unisex: ['Electrónica/Audio/Audífonos'] },
    price: [1299, 2999],
    text: 'Almohadillas suaves, ruido de la calle afuera y 30 horas de batería.',
    features: ['Cancelación de ruido', '30 horas de batería', 'Garantía de un año'],
  },
];

/**
 * These ranges have Unisex shelves throughout, so the shoes use the sizes 22 to 30 and the clothes
 * CH to XG. Caps and packs are split into two ranges each, because a range has one price span, one
 * text and one set of shelves. The models Plaza and Esquina exist in the other store too, at other
 * prices.
 */
const street: Range[] = [
  {
    noun: 'Tenis',
    family: 'Calzado',
    models: { 'Azotea Mid': 'Kalle', Tinaco: 'Kalle' },
    looks: looks.highTops,
    sizes: shoes,
    shelves: { Unisex: ['Tenis/Urbanos/Altos'] },
    price: [1899, 3499],
    text: highText,
    features: ['Corte medio', 'Agujetas de repuesto incluidas', 'Suela vulcanizada'],
  },
  {
    noun: 'Tenis',
    family: 'Calzado',
    models: { Plaza: 'Barrio Once', Zaguán: 'Kalle' },
    looks: looks.lowTops,
    sizes: shoes,
    shelves: { Unisex: ['Tenis/Urbanos/Bajos'] },
    price: [1399, 2499],
    text: casualText,
    features: ['Piel sintética', 'Suela cosida', 'Plantilla acolchada'],
  },
  {
    noun: 'Tenis',
    family: 'Calzado',
    models: { 'Eje 98': 'Línea Norte' },
    looks: looks.runners,
    sizes: shoes,
    shelves: { Unisex: ['Tenis/Retro/Running'] },
    price: [1699, 2899],
    text: 'La silueta de correr de los noventa, puesta a caminar por la ciudad.',
    features: ['Malla y gamuza sintética', 'Media suela de espuma', 'Detalles reflejantes'],
  },
  {
    noun: 'Playera',
    family: 'Ropa',
    models: { Barrio: 'Kalle', Esquina: 'Barrio Once' },
    looks: looks.tees,
    sizes: clothes,
    shelves: { Unisex: ['Ropa/Arriba/Playeras'] },
    price: [399, 799],
    text: teeText,
    features: ['Corte holgado', 'Algodón pesado', 'Serigrafía a mano'],
  },
  {
    noun: 'Sudadera',
    family: 'Ropa',
    models: { Kalle: 'Kalle' },
    looks: looks.hoodies,
    sizes: clothes,
    shelves: { Unisex: ['Ropa/Arriba/Sudaderas'] },
    price: [1099, 1899],
    text: hoodieText,
    features: ['Felpa de 380 g', 'Corte holgado', 'Estampado al frente'],
  },
  {
    noun: 'Short',
    family: 'Ropa',
    models: { Banqueta: 'Kalle' },
    looks: looks.shorts,
    sizes: clothes,
    shelves: { Unisex: ['Ropa/Abajo/Shorts'] },
    price: [499, 899],
    text: shortText,
    features: ['Largo a la rodilla', 'Cintura elástica', 'Bolsas profundas'],
  },
  {
    noun: 'Gorra',
    family: 'Accesorios',
    models: { Obra: 'Kalle' },
    looks: looks.caps,
    sizes: oneSize,
    shelves: { Unisex: ['Gorras/Estilo/Curvas'] },
    price: [449, 799],
    text: capText,
    features: ['Visera curva', 'Parche cosido', 'Broche de metal'],
  },
  {
    noun: 'Gorra',
    family: 'Accesorios',
    models: { Azotea: 'Kalle' },
    looks: looks.caps,
    sizes: oneSize,
    shelves: { Unisex: ['Gorras/Estilo/Edición limitada'] },
    price: [699, 1099],
    text: 'Piezas numeradas, hechas en tandas cortas. Cuando se acaban, se acaban.',
    features: ['Pieza numerada', 'Parche bordado', 'Broche de metal'],
  },
  {
    noun: 'Mochila',
    family: 'Accesorios',
    models: { 'Asfalto 20 L': 'Kalle' },
    looks: looks.packs,
    sizes: oneSize,
    shelves: { Unisex: ['Mochilas/Para la calle/De diario'] },
    price: [899, 1699],
    text: packText,
    features: ['Porta laptop de 15 pulgadas', 'Cierres que repelen el agua', 'Bolsa oculta en la espalda'],
  },
  {
    noun: 'Mochila',
    family: 'Accesorios',
    models: { 'Terminal 32 L': 'Línea Norte' },
    looks: looks.packs,
    sizes: oneSize,
    shelves: { Unisex: ['Mochilas/Para la calle/Viaje corto'] },
    price: [1299, 2299],
    text: 'Un fin de semana entero en la espalda: se abre como maleta y cabe en la cabina.',
    features: ['Abre como maleta', 'Compartimento para zapatos', 'Medidas de cabina'],
  },
];

/**
 * The keys must equal those of `departments`, because the shelves of a store make sense only in
 * its own tree.
 */
export const ranges: Record<string, Range[]> = { '1': main, '715839934': street };

/**
 * There are 25 towns, and each adds five clubs. Taking one out would leave 120 clubs and so 40
 * shirts fewer.
 */
const towns = [
  ...['Toluca', 'Puebla', 'Tepic', 'Celaya', 'Durango', 'Xalapa', 'Uruapan', 'Tampico', 'Colima', 'Irapuato'],
  ...['Zamora', 'Tlaxcala', 'Morelia', 'Orizaba', 'Texcoco', 'Cuautla', 'Salamanca', 'Saltillo', 'Torreón', 'Navojoa'],
  ...['Guaymas', 'Parral', 'Matehuala', 'Fresnillo', 'Jerez'],
];
/**
 * Goes through all sides of a town before the next town, which gives 25 * 5 = 125 names: "Toluca
 * Norte", "Toluca Sur" and so on. A town listed twice would give equal names, which `ofClubs`
 * would merge into one model.
 */
const clubs = towns.flatMap((town) =>
  ['Norte', 'Sur', 'Centro', 'Oriente', 'Poniente'].map((side) => `${town} ${side}`),
);
/**
 * Takes clubs from the front of the list, so ofClubs(9) has the five of Toluca and four of Puebla,
 * up to "Liga Puebla Oriente". A count above 125 gives no more than 125 models. `as const` keeps
 * each pair typed as a tuple; without it, Object.fromEntries would return `any` and the check
 * against `models` would be lost.
 */
const ofClubs = (count: number) =>
  Object.fromEntries(clubs.slice(0, count).map((club) => [`Liga ${club}`, 'Gradería'] as const));

/** For the long lists: 45 caps and 1,000 shirts of football clubs. */
export const clubWear: Range[] = [
  {
    noun: 'Gorra',
    family: 'Accesorios',
    models: ofClubs(9),
    looks: looks.caps.slice(0, 5),
    sizes: oneSize,
    shelves: { Unisex: ['Fútbol/Aficionados/Gorras'] },
    price: [249, 449],
    text: capText,
    features: ['Escudo bordado', 'Broche ajustable'],
  },
  {
    noun: 'Playera',
    family: 'Ropa',
    models: ofClubs(125),
    looks: looks.tees,
    sizes: clothes,
    shelves: { Unisex: ['Fútbol/Aficionados/Playeras'] },
    price: [249, 549],
    text: teeText,
    features: ['Algodón peinado', 'Escudo estampado'],
  },
];
