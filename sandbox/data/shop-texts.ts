import { on } from './app-version.ts';
import { KZDIRECTO, KZSTREET, QUENFORTA } from './catalogue.ts';
import { ONE_SIZE } from './catalogue/ranges.ts';
import { clubLevels } from './content-slots.ts';

const forChains = (key: string, quenforta: string, kzstreet = quenforta) => ({
  [`${key}-${QUENFORTA}`]: quenforta,
  [`${key}-${KZSTREET}`]: kzstreet,
});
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
  [`prefix-ribbon-${QUENFORTA}`]: 'KZT_',
  [`prefix-ribbon-${KZSTREET}`]: 'KZS_',
  [`prefix-ribbon-${KZDIRECTO}`]: 'KZD_',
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

  // chooser and home
  'que-tienda-quieres-ver': '¿Qué tienda quieres ver?',
  'selecciona-quenforta-o-kzstreet': 'Elige <b>quenforta</b> o <b>kzstreet</b>',
  conocelo: 'Conócelo',
  noticia: 'Noticia',
  'ir-a-comprar': 'Ir a comprar',

  // product lists and filters
  'order-by-categorias-default': '5',
  'filtro-relevancia': 'Relevancia',
  'facet-Unitalla': 'Talla única',

  // product
  'nombre-talla-unica': ONE_SIZE,
  'nombre-departamento-electronicos': 'Electrónica',
  'producto-no-encontrado': 'Producto no encontrado',
  'lo-sentimos-no-encontramos-este-producto': 'Lo sentimos, no encontramos este producto.',
  'producto-no-encontrado-modo-tienda': 'No encontramos ese código',
  'lo-sentimos-no-encontramos-este-producto-modo-tienda':
    'Lo sentimos, ese producto no está en el catálogo. Pregunta a alguien de la tienda.',
  'producto-sin-tallas': 'Por ahora no hay tallas disponibles en línea.',
  'selecciona-tu-talla': 'Selecciona tu talla',
  'agregar-al-carrito': 'Agregar al carrito',
  'buscas-otra-talla': '¿Buscas otra talla?',
  'notificarme-disponibilidad': 'Notificarme cuando haya',
  'notificacion-disponibilidad-enviada': 'Listo, te avisaremos cuando llegue.',
  'ver-disponibilidad-tienda': 'Ver disponibilidad en tienda',
  modelo: 'Modelo',
  con: 'Con',
  'de-contado': 'De contado',
  'un-solo-pago': 'A un solo cargo',
  'mensaje-precio-quincenal': '{precioQuincenal} quincenales',
  'mensaje-precio-total-quincenas': 'Total: {precioTotalQuincenas} en {quincenas} quincenas',
  'envio-gratis-incluido-a-toda-la-republica-mexicana-info': 'Recíbelo de 5 a 7 días hábiles',
  'multiple-formas-de-pago': 'Múltiples formas de pago',
  'multiple-formas-de-pago-info': 'Tarjeta, efectivo, PayPal y club kz',
  'tienes-dudas': '¿Tienes dudas?',
  'tienes-dudas-info': 'Te ayudamos con tu compra',
  'icon-envio-detalles-producto': '{origin}/img/iconos/envio.svg',
  'icon-devolucion-detalles-producto': '{origin}/img/iconos/devolucion.svg',
  'icon-credito-devolucion-detalles-producto': '{origin}/img/iconos/pago.svg',
  'icon-tienes-dudas-detalles-producto': '{origin}/img/iconos/ayuda.svg',

  'titulo-producto-elimando-wishlist': 'Favoritos',
  'mensaje-producto-eliminado-wishlist': 'Quitamos el producto de tus favoritos.',

  // in the shop
  'distancia-tiendas-modo-tienda-metros': '500',
  'modo-tienda': 'Modo tienda',
  'modo-tienda-btn': 'Activar',
  'title-activar-modo-tienda': 'Modo tienda',
  'mensaje-actvar-modo-tienda': 'Comparte tu ubicación y ve qué hay cerca.',
  'mensaje-bienvenida-modo-tienda': 'Estás en {nombreTienda}',
  'disponibilidad-de-tallas': 'Disponibilidad de tallas',
  'tallas-disponibles-en-tienda': 'Tallas disponibles en <b>{nombreTienda}</b>',
  'no-encuentras-tu-talla': '¿No encuentras tu talla?',
  'mensaje-busca-tus-tallas-kz': 'Búscala en otras tiendas cerca de ti.',
  Buscar: 'Buscar',
  'disponibilidad-otras-tiendas-fisicas': 'Disponibilidad en otras tiendas',
  'inventario-puede-variar-consulta': 'El inventario puede variar. Llama antes de ir.',
  'mensaje-talla-no-disponible-tienda-fisica': 'Ninguna tienda cercana tiene esta talla.',
  'mensaje-compralo-en-linea': 'Cómprala en línea',
  'mensaje-sub-compralo-en-linea': 'La enviamos gratis a tu casa.',
  'no-encontraste-de-tu-talla': '¿No encontraste tu talla?',
  'mensaje-sub-no-encontraste-de-tu-talla': 'Te avisamos en cuanto llegue.',
  'a-x-distancia-de-tu-ubicacion': 'Estás a {distance}',
  'escanear-qr': 'Escanear código',
  'mensaje-escaner-prodiucto-modo-tienda': 'Escanea el código de un producto y ve sus tallas.',
  'parece-que-no-estas-en-tienda-fisica': 'Parece que no estás en una tienda',
  'mensaje-parece-que-no-estas-en-tienda-fisica': 'Acércate a una de nuestras tiendas para usar este modo.',
  ok: 'Entendido',
  'ver-sucursales': 'Ver sucursales',
  'ya-eres-parte-plan-lealtad': '¿Ya eres parte de club kz?',
  'mensaje-container-unirte-plan-lealtad': 'Junta puntos con cada compra, en línea y en tienda.',
  'registrate-ahora': 'Regístrate ahora',
  'no-se-detecto-camara-en-dispositivo': 'No detectamos una cámara en tu teléfono',
  'ir-configuraciones': 'Ir a configuración',
  'mensaje-alerta-permisos-ubicacion-background-ios':
    'Para avisarte cuando estés cerca de una tienda, elige "Siempre" en los permisos de ubicación.',
  articulos: 'artículos',
  'ciudades-no-disponibles': 'Sin tiendas en este estado',
};
