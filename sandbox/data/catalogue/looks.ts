/**
 * A product picture in `sandbox/public/productos`: its file name without "-1.webp", the colour in the product's name,
 * and the colour in the filters.
 */
export type Look = [picture: string, colour: string, group: string];

/**
 * The file names say "brisa", but these looks also serve the models Ráfaga, Altura 5 and Eje 98,
 * so a picture doesn't identify a model. Two looks may share a filter colour: cobalto and turquesa
 * are both "Azul".
 */
export const runners: Look[] = [
  ['brisa-azul', 'azul cobalto', 'Azul'],
  ['brisa-coral', 'blanco y coral', 'Blanco'],
  ['brisa-noche', 'negro noche', 'Negro'],
  ['brisa-menta', 'verde menta', 'Verde'],
  ['brisa-rojo', 'rojo volcán', 'Rojo'],
  ['brisa-rosa', 'rosa pitaya', 'Rosa'],
  ['brisa-gris', 'gris lluvia', 'Gris'],
  ['brisa-lila', 'lila jacaranda', 'Morado'],
  ['brisa-arena', 'arena', 'Beige'],
  ['brisa-turquesa', 'turquesa laguna', 'Azul'],
  ['brisa-naranja', 'naranja cempasúchil', 'Naranja'],
  ['brisa-pino', 'verde pino', 'Verde'],
];
/**
 * Used by both stores, so a changed colour name or picture shows up in each of them.
 */
export const lowTops: Look[] = [
  ['plaza-verde', 'blanco y verde', 'Blanco'],
  ['plaza-arcilla', 'arcilla', 'Beige'],
  ['plaza-marino', 'azul marino', 'Azul'],
  ['plaza-carbon', 'negro carbón', 'Negro'],
  ['plaza-rosa', 'rosa pálido', 'Rosa'],
  ['plaza-mostaza', 'mostaza', 'Amarillo'],
  ['plaza-vino', 'vino tinto', 'Rojo'],
  ['plaza-cielo', 'blanco y cielo', 'Blanco'],
];
/**
 * The filter colour is set by hand and can't be derived from the first word of the name: "blanco y
 * cielo" is "Blanco", but "blanco y naranja" is "Naranja".
 */
export const highTops: Look[] = [
  ['azotea-negro', 'negro y amarillo', 'Negro'],
  ['azotea-cielo', 'blanco y cielo', 'Blanco'],
  ['azotea-rojo', 'rojo ladrillo', 'Rojo'],
  ['azotea-bosque', 'verde bosque', 'Verde'],
  ['azotea-uva', 'morado uva', 'Morado'],
  ['azotea-hueso', 'hueso', 'Beige'],
  ['azotea-naranja', 'blanco y naranja', 'Naranja'],
];
export const footballs: Look[] = [
  ['balon-volea', 'blanco y azul', 'Blanco'],
  ['balon-fuego', 'blanco y fuego', 'Naranja'],
  ['balon-selva', 'blanco y verde', 'Verde'],
  ['balon-noche', 'negro y lima', 'Negro'],
  ['balon-rosa', 'blanco y rosa', 'Rosa'],
];
/**
 * These share the prefix "balon-" and one picture folder with the footballs, so the rest of the
 * file name has to differ between the two lists.
 */
export const basketballs: Look[] = [
  ['balon-duela', 'naranja clásico', 'Naranja'],
  ['balon-calle', 'negro y amarillo', 'Negro'],
  ['balon-marino', 'azul marino', 'Azul'],
  ['balon-vino', 'vino y hueso', 'Rojo'],
];
export const jerseys: Look[] = [
  ['jersey-marea', 'azul marea', 'Azul'],
  ['jersey-jade', 'blanco y jade', 'Blanco'],
  ['jersey-greca', 'guinda con grecas', 'Rojo'],
  ['jersey-diez', 'blanco con el 10', 'Blanco'],
  ['jersey-rayas', 'rojo y blanco a rayas', 'Rojo'],
  ['jersey-aros', 'verde a franjas', 'Verde'],
  ['jersey-noche', 'negro y oro', 'Negro'],
  ['jersey-sol', 'amarillo sol', 'Amarillo'],
  ['jersey-cielo', 'azul cielo', 'Azul'],
  ['jersey-lava', 'naranja lava', 'Naranja'],
];
/**
 * The colour name agrees with "playera", hence "negra", while the filter colour keeps one form,
 * "Negro", for all kinds of product. The club shirts use this whole list: 125 models in 8 looks
 * make their 1,000 products, so adding or removing a look changes that total by 125.
 */
export const tees: Look[] = [
  ['playera-barrio', 'negra', 'Negro'],
  ['playera-hueso', 'hueso', 'Beige'],
  ['playera-azul', 'azul rey', 'Azul'],
  ['playera-blanca', 'blanca', 'Blanco'],
  ['playera-coral', 'coral', 'Rosa'],
  ['playera-olivo', 'verde olivo', 'Verde'],
  ['playera-mostaza', 'mostaza', 'Amarillo'],
  ['playera-gris', 'gris jaspe', 'Gris'],
];
export const hoodies: Look[] = [
  ['sudadera-kalle', 'amarilla', 'Amarillo'],
  ['sudadera-grafito', 'grafito', 'Gris'],
  ['sudadera-marino', 'azul marino', 'Azul'],
  ['sudadera-vino', 'vino', 'Rojo'],
  ['sudadera-hueso', 'hueso', 'Beige'],
  ['sudadera-lila', 'lila', 'Morado'],
  ['sudadera-pino', 'verde pino', 'Verde'],
  ['sudadera-negra', 'negra', 'Negro'],
];
export const shorts: Look[] = [
  ['short-negro', 'negro', 'Negro'],
  ['short-azul', 'azul rey', 'Azul'],
  ['short-gris', 'gris', 'Gris'],
  ['short-rojo', 'rojo', 'Rojo'],
  ['short-menta', 'verde menta', 'Verde'],
  ['short-amarillo', 'amarillo', 'Amarillo'],
];
/**
 * The order matters here. The club caps take the first five looks, from "gorra-obra" to
 * "gorra-blanca", so a new entry near the top would change which colours they come in.
 */
export const caps: Look[] = [
  ['gorra-obra', 'amarilla y negra', 'Amarillo'],
  ['gorra-pista', 'azul y blanca', 'Azul'],
  ['gorra-terracota', 'terracota', 'Naranja'],
  ['gorra-negra', 'negra', 'Negro'],
  ['gorra-blanca', 'blanca', 'Blanco'],
  ['gorra-bosque', 'verde bosque', 'Verde'],
  ['gorra-rosa', 'rosa', 'Rosa'],
  ['gorra-arena', 'arena', 'Beige'],
];
/**
 * The filter colour may be broader than the name: "uva" is found under "Morado" and "coral" under
 * "Rosa".
 */
export const packs: Look[] = [
  ['mochila-ruta', 'azul', 'Azul'],
  ['mochila-asfalto', 'negra', 'Negro'],
  ['mochila-musgo', 'verde musgo', 'Verde'],
  ['mochila-coral', 'coral', 'Rosa'],
  ['mochila-gris', 'gris', 'Gris'],
  ['mochila-uva', 'uva', 'Morado'],
  ['mochila-arena', 'arena', 'Beige'],
];
export const watches: Look[] = [
  ['reloj-negro', 'negro', 'Negro'],
  ['reloj-coral', 'coral', 'Rosa'],
  ['reloj-azul', 'azul', 'Azul'],
  ['reloj-arena', 'arena', 'Beige'],
];
export const speakers: Look[] = [
  ['bocina-azul', 'azul', 'Azul'],
  ['bocina-negra', 'negra', 'Negro'],
  ['bocina-coral', 'coral', 'Rosa'],
];
/**
 * The colour names are plural to agree with "Audífonos", but the filter colours stay singular, so
 * that these products share the values "Negro", "Blanco" and "Azul" with the other lists.
 */
export const headphones: Look[] = [
  ['audifonos-negros', 'negros', 'Negro'],
  ['audifonos-blancos', 'blancos', 'Blanco'],
  ['audifonos-azules', 'azules', 'Azul'],
];
