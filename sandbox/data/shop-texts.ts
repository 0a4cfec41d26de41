/*
 * Builds one flat dictionary of text values that drive switches, content slots, chain settings and
 * pictures. Helpers produce groups of entries that are spread into the object, and where a key
 * occurs twice the later entry wins. Four of the switches repeat, after "activo-", the slot names
 * given further down, so the two must agree. Each club level adds three slot names, which makes
 * the keys of clubLevels part of the dictionary's keys. Values are strings throughout, numbers and
 * flags included.
 */
import { on } from './app-version.ts';
import { KZSTREET, QUENFORTA } from './catalogue.ts';
import { clubLevels } from './content-slots.ts';

/**
 * Makes one entry for each chain, with the chain's identifier as the end of the key. With two
 * arguments both chains get the same value, as for the ribbon exclusions; with three they differ,
 * so catalogId is 13052 for one and 13051 for the other. The result has to be spread into the
 * dictionary.
 */
const forChains = (key: string, quenforta: string, kzstreet = quenforta) => ({
  [`${key}-${QUENFORTA}`]: quenforta,
  [`${key}-${KZSTREET}`]: kzstreet,
});
/**
 * An ordinary string, not a template: {origin} stays in the text as a marker to be replaced later
 * with the server's address, as in the other entries that contain it.
 */
const noPicture = '{origin}/assets/img/sin-foto.svg';

/** Dictionary entries for home, catalogue, shops and news. */
export const shopTexts: Record<string, string> = {
  // switches
  ...on(
    'activo-productos-electronicos',
    'activo-notificar-disponibilidad',
    'activo-disponibilidad-tienda-fisica',
    'activo-facet-reemplazar-valor',
    'activar-modo-tienda',
    'carga-de-imagenes-de-url-construida',
    'ribbons-activo',
    'activo-FeaturesProductModalLinks_Espot',
    'activo-NamePartNumberAndPrice_Espot',
    'activo-AvisoPrivacidad_Espot',
    'activo-TerminosCondiciones_Espot',
  ),
  'venta-en-linea': '1',
  // when this value changes, phones delete their cached pictures
  'image-cache-token': '1',

  // content slots
  'nombre-espot-caracteristicas-producto-links': 'FeaturesProductModalLinks_Espot',
  ...forChains('nombre-espot-partNumber-precio-producto', 'NamePartNumberAndPrice_Espot'),
  'nombre-espot-aviso-privacidad': 'AvisoPrivacidad_Espot',
  'nombre-espot-terminos-condiciones': 'TerminosCondiciones_Espot',
  ...Object.fromEntries(
    Object.keys(clubLevels).flatMap((level) => [
      [`nombre-espot-beneficios-level-${level}`, `Beneficios_${level}`],
      [`nombre-espot-beneficios-cupones-level-${level}`, `Cupones_${level}`],
      [`nombre-espot-beneficios-al-subir-level-${level}`, `AlSubir_${level}`],
    ]),
  ),

  // chains
  ...forChains('catalogId', '13052', '13051'),
  ...forChains('excludes-categoria-id', 'use-default'),
  'excludes-categoria-id-quenforta': 'use-default',
  'excludes-categoria-id-kzstreet': 'use-default',
  ...forChains('attr-ribbon-exclude', 'Evento,Oferta'),
  ...forChains('attr-ribbon-exclude-custom', 'Evento'),
  'attr-ribbon-img-identifier-finde': '{origin}/img/listones/finde.svg',
  ...forChains('une-nombre', 'quenforta', 'kzstreet'),
  ...forChains('url-centro-de-ayuda', '{origin}/webapp/paginas/ayuda'),
  'url-qr-landing': 'qr.quenforta.example,qr.kzstreet.example',

  // pictures
  BASE_URL_IMG_CATALOG: '{origin}/img',
  REPLACE_URL_IMG_BANNER_QUENFORTA: '{origin}/img',
  REPLACE_URL_IMG_BANNER_VELOXTR: '{origin}/img',
  'prefix-carga-de-imagenes-de-url-construida': '/wcsstore/fotos/',
  'sufix-carga-de-imagenes-de-url-construida': '/{index}/zoom/foto.webp',
  'cantidad-carga-de-imagenes-de-url-construida': '3',
  'falballback-url-productos': noPicture,
  'falballback-url-carrito-productos': noPicture,
  'falballback-url-departamentos': noPicture,
  'falballback-url-noticia': noPicture,
  'falballback-url-noticias': noPicture,

  // product lists and filters
  'order-by-categorias-default': '5',
  'facet-Unitalla': 'Talla única',

  // product
  'nombre-departamento-electronicos': 'Electrónica',
  'icon-envio-detalles-producto': '{origin}/img/iconos/envio.svg',
  'icon-devolucion-detalles-producto': '{origin}/img/iconos/devolucion.svg',
  'icon-credito-devolucion-detalles-producto': '{origin}/img/iconos/pago.svg',
  'icon-tienes-dudas-detalles-producto': '{origin}/img/iconos/ayuda.svg',

  // in the shop
  'distancia-tiendas-modo-tienda-metros': '500',
};
