import type { Attraction, ContentLocation, Geofences, Noticia } from '../../src/services/api/records/content.ts';
import { KZSTREET, QUENFORTA, findProduct } from './catalogue.ts';
import { departments } from './catalogue/categories.ts';
import { dayInMexico } from './days.ts';

/** Returns the ids of a department and, if they are named too, its section and category. */
function ids(storeId: string, ...names: string[]) {
  let level = departments[storeId]!;
  return names.map((name) => {
    const found = level.find((category) => category.name === name)!;
    level = found.children;
    return found.id;
  });
}

// The app turns these paragraphs into buttons.
const buy = (partNumber: string) => {
  const product = findProduct(partNumber)!;
  return `<p class="BuyBtn" data-id="${product.id}" data-storeid="${product.storeId}"><strong>Comprar</strong></p>`;
};
const find = (storeId: string, term: string) =>
  `<p class="SearchBtn" data-open-search="${term}" data-storeid="${storeId}"><strong>Ver productos</strong></p>`;
const browse = (storeId: string, ...names: string[]) => {
  const [top, section, leaf] = ids(storeId, ...names);
  return `<p class="CategoryBtn" data-category-top="${top}" data-sub-category="${leaf ?? ''}" data-final-category="${section ?? ''}" data-storeid="${storeId}"><strong>Ver categoría</strong></p>`;
};

type Row = [title: string, picture: string, location: ContentLocation, body: string];

const rows: Row[] = [
  [
    'Tu primera carrera de 5K: plan de seis semanas',
    'carrera',
    'Home',
    `<p>Nadie empieza corriendo cinco kilómetros. Se empieza con ocho minutos, tres veces por semana.</p><h3>Semanas 1 y 2</h3><p>Alterna un minuto de trote con dos de caminata. Si puedes platicar mientras corres, vas bien.</p><h3>Semanas 3 a 6</h3><p>Sube un minuto de trote cada tercer día y guarda el domingo para descansar.</p>${buy('00006-001')}`,
  ],
  [
    'La duela se cuida: así eliges balón',
    'duela',
    'Home',
    `<p>En duela, piel compuesta; en la calle, caucho. La diferencia se nota en el bote y en cuánto te dura.</p>${browse(QUENFORTA, 'Básquetbol', 'Equipo', 'Balones')}`,
  ],
  [
    'Liga de barrio: inscripciones abiertas',
    'liga',
    'Home',
    `<p>Arma tu equipo de siete y aparta cancha. Arrancamos el primer sábado del mes, en ocho ciudades.</p><ul><li>Ramas varonil, femenil y mixta</li><li>Arbitraje incluido</li><li>Premio: uniformes para todo el equipo</li></ul>${find(QUENFORTA, 'jersey')}`,
  ],
  [
    'Cuánto debe pesar la mochila de tus hijos',
    'mochila',
    'Home',
    `<p>La regla es sencilla: no más del diez por ciento de su peso. Lo pesado va pegado a la espalda y los tirantes, los dos, bien ajustados.</p>${browse(QUENFORTA, 'Niños', 'Regreso a clases', 'Mochilas')}`,
  ],
  [
    'Entrena con el pulso: las cinco zonas',
    'reloj',
    'Home',
    `<p>Tu corazón dice más que el cronómetro. En zona dos construyes resistencia; en la cuatro, velocidad.</p>${buy('00005-001')}`,
  ],
  [
    'Una lista para cada entrenamiento',
    'musica',
    'Home',
    `<p>Entre 150 y 170 pulsos por minuto para correr, abajo de 120 para estirar. Y que se oiga la calle.</p>${browse(QUENFORTA, 'Electrónica', 'Audio')}`,
  ],
  [
    'Mural nuevo en la Roma: la historia detrás',
    'mural',
    'ZuveDederu',
    `<p>Tres semanas, once botes de pintura y una pared que llevaba años en blanco. Platicamos con quienes la pintaron.</p>${browse(KZSTREET, 'Tenis', 'Urbanos', 'Bajos')}`,
  ],
  [
    'Gorras de edición limitada: cómo se numeran',
    'gorras',
    'ZuveDederu',
    `<p>Cada tanda sale con su número bordado por dentro. Cuando se acaban, se acaban.</p>${browse(KZSTREET, 'Gorras', 'Estilo', 'Edición limitada')}`,
  ],
  [
    'Azotea Mid: hecha para ver la ciudad desde arriba',
    'cancha',
    'ZuveDederu',
    `<p>Suela firme, tobillo cubierto y un amarillo que se ve desde la otra cuadra.</p>${buy('00008-001')}`,
  ],
  [
    'En el taller: así nace un color',
    'taller',
    'ZuveDederu',
    `<p>La mostaza de este año salió de un puesto de especias en La Merced. Te contamos el camino, de la muestra a la caja.</p>${find(KZSTREET, 'mostaza')}`,
  ],
];

/** More articles, so that the list of news has several pages. */
const matchDays = Array.from({ length: 35 }, (_, index): Row => {
  const title = `Liga de barrio: así quedó la jornada ${35 - index}`;
  return [title, 'liga', 'Home', '<p>Resultados, goleadores y la tabla completa están en tu cancha.</p>'];
});

const picture = (name: string) => `/img/noticias/${name}.webp`;

/** Newest first. The dates are relative to today, so that the news never looks old. */
export const articles = (): (Noticia & { ubicacion: ContentLocation })[] =>
  [...rows, ...matchDays].map(([titulo, name, ubicacion, descripcion_es], index) => ({
    id: 900 + index,
    titulo,
    created: dayInMexico(-index * 3 - 1),
    descripcion_es,
    img: picture(name),
    ubicacion,
  }));

const banner = (id: number, name: string, rest: Partial<Attraction>): Attraction => {
  const img = { path: `/img/banners/${name}.webp`, base64: '' };
  return { id, descripcion: '.', img, '1242x1242': img, tiene_boton: '0', texto_boton: '', ...rest };
};
const toCategory = (storeId: string, ...names: string[]): Attraction['action'] => {
  const [category_top, category = '', category_child = ''] = ids(storeId, ...names);
  return { tipo: '1', category_top, category, category_child, open_search: '' };
};

export const banners = (location: string): Attraction[] =>
  location === 'ZuveDederu'
    ? [
        banner(21, 'azotea', {
          descripcion: 'Azotea Mid: hecha para ver la ciudad desde arriba',
          tiene_boton: '1',
          texto_boton: 'Conócela',
          action: { tipo: '2', open_search: 'azotea' },
        }),
        banner(22, 'kalle', {
          descripcion: 'Sudaderas para la última función',
          tiene_boton: '1',
          action: toCategory(KZSTREET, 'Ropa', 'Arriba', 'Sudaderas'),
        }),
      ]
    : [
        banner(11, 'corre', {
          descripcion: 'Más ligeros desde el primer kilómetro',
          tiene_boton: '1',
          texto_boton: 'Ver tenis',
          action: toCategory(QUENFORTA, 'Hombre', 'Deportes', 'Running'),
        }),
        banner(12, 'cancha', { action: toCategory(QUENFORTA, 'Fútbol') }),
        banner(13, 'clases', {
          descripcion: 'Cuánto debe pesar la mochila de tus hijos',
          tiene_boton: '1',
          texto_boton: 'Leer',
          action: { tipo: '3' },
          noticia: articles().find(({ img }) => img === picture('mochila')),
        }),
      ];

export const interests = [
  'Running',
  'Fútbol',
  'Básquetbol',
  'Gimnasio',
  'Ciclismo',
  'Natación',
  'Senderismo',
  'Moda urbana',
  'Gorras',
  'Regreso a clases',
  'Ofertas',
  'Lanzamientos',
].map((nombre, index) => ({ id: index + 1, nombre }));

/** Geofences: the phone shows a notification when it comes within 200 m of one of these shops. */
export const fences = (nearby: { name: string; latitude: number; longitude: number }[]): Geofences => ({
  data: {
    ubicaciones: nearby.map(({ name, latitude, longitude }) => ({
      latitude,
      longitude,
      radius: 200,
      transitionType: 1,
      notifications: [
        {
          title: `Estás cerca de ${name}`,
          text: 'Pasa a probarte lo que guardaste en favoritos.',
          icon: null,
          openAppOnClick: true,
          data: { type: 'tienda' },
        },
      ],
    })),
  },
});
