/*
 * Draws map tiles of an invented city as SVG text. `tile` turns tile numbers into a pixel window
 * and `plan` fills it: it works out which quarters can reach the window, collects path data in
 * `drawn` and finished names in `labels`, then joins the layers from the ground up. The layout is
 * computed on a straight grid in world units, and `place` bends each point and converts it to
 * pixels as the last step. Chance comes from `dice`, seeded with grid numbers, so nothing is
 * stored between tiles and neighbours agree on what crosses their border.
 */
import { letters } from './letters.ts';

/** A point in the city (in world units, see below) or in the picture (in pixels). */
type Point = [x: number, y: number];

/*
 * An invented city, drawn tile by tile. What is at a place depends only on its coordinates, so neighbouring tiles and
 * all zoom levels fit together. Coordinates are in world units: one unit is one pixel at zoom 17.
 */
const QUARTER = 1024; // distance between two avenues in world units, about a kilometre
const DISTRICT = 4; // distance between two main roads, in quarters

const colours = {
  land: '#eceef4',
  building: '#e2e5ee',
  street: '#ffffff',
  edge: '#d3d7e4',
  park: '#d3e9da',
  path: '#e4f2e8',
  water: '#c4d9f2',
  ink: '#565b73',
  green: '#2b6748',
  blue: '#3a5f90',
};
const names = {
  quarters: (
    'Los Fresnos,La Noria,El Mirador,Las Jacarandas,Puente Viejo,El Molino,Las Palomas,La Estación,' +
    'Los Tejados,El Sauce,La Loma,Dos Ríos,Campo Claro,Las Gaviotas,El Faro,La Cantera,Los Naranjos,' +
    'El Herrero,Tierra Nueva,La Alameda,El Telar,Las Cometas,La Ribera,Agua Clara,El Roble,Los Olmos,' +
    'La Huerta,Monte Alto,El Trébol,Las Nubes,La Colmena,Los Arcos,El Arenal,Las Violetas,Tres Cruces,' +
    'La Ceiba,El Manantial,Los Portales,Las Rocas,La Troje,El Camino'
  ).split(','),
  roads: (
    'del Taller,del Molino,de la Luz,del Puente,de las Flores,del Viento,de la Cantera,del Norte,de los Pinos,' +
    'del Jardín,de la Loma,del Sur,de las Torres,de los Fresnos'
  ).split(','),
  streets: (
    'Colibrí,Cedro,Nube,Granito,Limón,Bugambilia,Cobre,Duna,Encino,Farol,Girasol,Hojalata,Jade,Laurel,Maíz,' +
    'Nogal,Olivo,Petirrojo,Quetzal,Romero,Tucán,Violeta'
  ).split(','),
};

/** A random-looking number from 0 to 1, always the same for the same arguments. */
function dice(...place: number[]): number {
  let hash = 2166136261;
  // The parts are mixed in one after the other, so their order counts. The bit operations drop
  // fractions, so arguments should be whole numbers. Callers append a number of their own, such as
  // 7 or 8, to get separate draws for the same place.
  for (const part of place) hash = Math.imul(hash ^ (part + 1e6), 16777619) ^ (hash >>> 13);
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507);
  // `>>> 0` makes the hash unsigned, so the result is at least 0 and below 1. `pick` relies on
  // this to stay inside its list.
  return ((hash ^ (hash >>> 13)) >>> 0) / 2 ** 32;
}
const pick = (list: string[], ...place: number[]) => list[Math.floor(dice(...place) * list.length)]!;

/** The city is laid out as a grid. This bends the grid, so that the streets aren't straight. */
const bend = (u: number, v: number): Point => [
  u + 420 * Math.sin(v / 2600) + 150 * Math.sin((u + v) / 1150 + 1),
  v + 420 * Math.sin(u / 3100 + 2) + 150 * Math.sin((u - v) / 1350),
];

/** The wood or lake of a district. Most districts have none. */
function greenery(i: number, j: number) {
  const luck = dice(i, j, 7);
  // About three districts in ten get past this line. From here on `luck` is at most 0.3, and it
  // also sets the size and shape.
  if (luck > 0.3) return null;
  const [x, y] = [1.5 + dice(i, j, 8), 1.5 + dice(i, j, 9)] as const;
  // Based on the distance to the nearest district edge. With `luck` at most 0.3 and waves adding
  // at most 29%, the radius reaches 0.65 × 1.29, about 84% of that distance. A wood or lake
  // therefore stays inside its district, and `isGreen` has to check just one.
  const size = Math.min(x, y, DISTRICT - x, DISTRICT - y) * (0.35 + luck) * QUARTER;
  const radius = (angle: number) =>
    size * (1 + 0.2 * Math.sin(2 * angle + luck * 40) + 0.09 * Math.sin(5 * angle + luck * 90));
  return { lake: dice(i, j, 10) < 0.25, u: (i * DISTRICT + x) * QUARTER, v: (j * DISTRICT + y) * QUARTER, radius };
}
function isGreen(u: number, v: number): boolean {
  const it = greenery(Math.floor(u / QUARTER / DISTRICT), Math.floor(v / QUARTER / DISTRICT));
  return !!it && Math.hypot(u - it.u, v - it.v) < it.radius(Math.atan2(v - it.v, u - it.u)) + 90;
}

/** At low zoom, one name stands for a square of 2^level quarters. Returns the quarter whose name that is. */
function namesake(level: number, i: number, j: number): Point {
  // Above level 2 the name comes from a square one level down, so a name on a coarse map is still
  // there one zoom closer. Odd rows take the right-hand square, which staggers the names: at level
  // 3, square (1, 1) uses square (3, 2) of level 2.
  if (level > 2) return namesake(level - 1, 2 * i + (j & 1), 2 * j);
  const one = (n: number, salt: number) =>
    n * 2 ** level + (level > 1 ? 1 : 0) + (level ? Math.round(dice(i, j, salt)) : 0);
  return [one(i, 13), one(j, 14)];
}

/** Draws a part of the city as SVG. The arguments are in pixels at the given zoom. */
export function plan(left: number, top: number, width: number, height: number, zoom: number): string {
  const scale = 2 ** (zoom - 17);
  const short = (value: number) => Math.round(value * 10) / 10;
  const place = (u: number, v: number): Point => {
    const [x, y] = bend(u, v);
    return [x * scale - left, y * scale - top];
  };
  // Compares bounding boxes, so it may accept a shape that just misses the picture. `far` is a
  // margin in pixels that leaves room for thick strokes.
  const inView = (points: Point[], far = 60) =>
    [width, height].every((size, axis) => {
      const along = points.map((point) => point[axis]!);
      return Math.max(...along) > -far && Math.min(...along) < size + far;
    });

  const road = (points: Point[]): string => {
    let data = '';
    for (let k = 1, drawing = false; k < points.length; k++) {
      const pair = [points[k - 1]!, points[k]!] as [Point, Point];
      // Pieces out of view are skipped, and the next visible one starts again with M. If pieces 1,
      // 2 and 4 are visible, the commands are M L L M L.
      const visible = inView(pair);
      if (visible) data += `${drawing ? '' : `M${pair[0].map(short)}`}L${pair[1].map(short)}`;
      drawing = visible;
    }
    return data;
  };
  const area = (points: Point[]): string =>
    inView(points) ? `M${points.map((point) => point.map(short)).join('L')}Z` : '';
  const stride = (zoom > 12 ? 32 : 16) / scale;
  const line = (u: number, v: number, toU: number, toV: number): Point[] => {
    const steps = Math.max(2, Math.round(Math.hypot(toU - u, toV - v) / stride));
    return Array.from({ length: steps + 1 }, (_, k) => place(u + ((toU - u) * k) / steps, v + ((toV - v) * k) / steps));
  };
  const box = (u: number, v: number, w: number, h: number) =>
    area([
      ...line(u, v, u + w, v),
      ...line(u + w, v, u + w, v + h),
      ...line(u + w, v + h, u, v + h),
      ...line(u, v + h, u, v),
    ]);

  const labels: string[] = [];
  const label = (
    text: string,
    u: number,
    v: number,
    {
      size = 10,
      colour = colours.ink,
      along,
      spaced = 1,
    }: { size?: number; colour?: string; along?: Point; spaced?: number } = {},
  ) => {
    const [x, y] = place(u, v);
    let pen = 0;
    const outline = [...text].map((letter) => {
      // Each character needs an entry in `letters`, or this throws, even for a name outside the
      // picture. An entry without outline data only moves the pen.
      const [advance, data] = letters[letter]!;
      pen += advance + spaced;
      return data && `M${pen - advance - spaced} 0${data}`;
    });
    // 100 letter units make `size` pixels, so pen × size / 200 is half the width. A name of 600
    // units at size 10 is 60 pixels wide and is kept while its centre is less than 40 pixels
    // outside.
    if (!inView([[x, y]], (pen * size) / 200 + size)) return;
    const [p, q] = along ? place(u + along[0], v + along[1]) : [x + 1, y];
    const turn = short((Math.atan2(q - y, p - x) * 180) / Math.PI);
    labels.push(
      `<path fill="${colour}" transform="translate(${short(x)} ${short(y)})rotate(${turn})scale(${size / 100})translate(${short((spaced - pen) / 2)} 35)" d="${outline.join('')}"/>`,
    );
  };

  // Quarters that may be visible: `bend` moves them by up to 570 units, and their names can reach 100 pixels further
  const numbers = (from: number, size: number) => {
    const first = Math.floor((from / scale - 570 - 100 / scale) / QUARTER);
    const last = Math.floor(((from + size) / scale + 570 + 100 / scale) / QUARTER);
    return Array.from({ length: last - first + 1 }, (_, k) => first + k);
  };
  const columns = numbers(left, width);
  const rows = numbers(top, height);
  const grouped = (list: number[], size: number) => [...new Set(list.map((n) => Math.floor(n / size)))];
  // Long roads begin and end at the edge of a district, so that they have the same corner points in every tile
  const ends = (list: number[]) =>
    [Math.floor(list[0]! / DISTRICT), Math.floor(list.at(-1)! / DISTRICT) + 1].map(
      (n) => n * DISTRICT * QUARTER,
    ) as Point;
  const [[west, east], [north, south]] = [ends(columns), ends(rows)];

  const drawn = {
    buildings: '',
    streets: '',
    gardens: '',
    avenues: '',
    woods: '',
    paths: '',
    lakes: '',
    rivers: '',
    main: '',
  };

  // Streets, gardens and houses
  const quarter = (i: number, j: number) => {
    const counts: Point = [3 + Math.floor(dice(i, j, 1) * 3), 5 + Math.floor(dice(i, j, 2) * 4)];
    const upright = dice(i, j) < 0.5;
    const [across, down] = upright ? [counts[1], counts[0]] : counts;
    const [u, v, w, h] = [i * QUARTER, j * QUARTER, QUARTER / across, QUARTER / down] as const;
    for (let a = 1; a < across; a++) drawn.streets += road(line(u + a * w, v, u + a * w, v + QUARTER));
    for (let b = 1; b < down; b++) drawn.streets += road(line(u, v + b * h, u + QUARTER, v + b * h));
    for (let a = 0; a < across; a++) {
      for (let b = 0; b < down; b++) {
        const [x, y] = [u + a * w, v + b * h] as const;
        const garden = dice(i, j, a, b) < 0.07;
        if (garden) drawn.gardens += box(x, y, w, h);
        if (zoom < 16) continue;
        // Houses are drawn under woods and lakes too, because those are painted over them later.
        if (!garden) houses(x + 14, y + 14, w - 28, h - 28, i, j, a, b);
        if (isGreen(x + w / 2, y + h / 2)) continue;
        if (garden) label(`Jardín ${pick(names.streets, i, j, a, b)}`, x + w / 2, y + h / 2, { colour: colours.green });
        // Number of the street at the block's left or upper edge; 0 is an avenue, which is named
        // further down. The street's name is picked by this number and not by the block, so it
        // stays the same along the whole street.
        const street = upright ? a : b;
        if (!street || dice(i, j, a, b, 2) > 0.4) continue;
        const [middle, along]: [Point, Point] = upright
          ? [
              [x, y + h / 2],
              [0, -40],
            ]
          : [
              [x + w / 2, y],
              [40, 0],
            ];
        label(pick(names.streets, i, j, street), ...middle, { size: 9.5, along });
      }
    }
  };
  const houses = (u: number, v: number, w: number, h: number, ...block: number[]) => {
    const [across, down] = [Math.round(w / 44), Math.round(h / 56)] as const;
    for (let a = 0; a < across; a++) {
      for (let b = 0; b < down; b++) {
        const luck = dice(...block, a, b);
        const [x, y] = [u + (a * w) / across, v + (b * h) / down] as const;
        const [right, bottom] = [w / across - 4, h / down - 4 - luck * 14] as const;
        if (luck > 0.14)
          drawn.buildings += area([
            place(x, y),
            place(x + right, y),
            place(x + right, y + bottom),
            place(x, y + bottom),
          ]);
      }
    }
  };
  // Has to stay below the definition of `houses`, which `quarter` calls.
  if (zoom > 13) for (const i of columns) for (const j of rows) quarter(i, j);

  // Avenues. Every fourth one is a main road.
  const rank = (n: number) => (n % DISTRICT ? 'avenues' : 'main');
  for (const i of columns)
    if (zoom > 11 || rank(i) === 'main') drawn[rank(i)] += road(line(i * QUARTER, north, i * QUARTER, south));
  for (const j of rows)
    if (zoom > 11 || rank(j) === 'main') drawn[rank(j)] += road(line(west, j * QUARTER, east, j * QUARTER));
  if (zoom > 13) {
    // Thins out the names: from zoom 16 each quarter may have one, at zoom 15 every second and at
    // zoom 14 every fourth. The sums below stagger them at zoom 14, where row 0 names its avenue
    // in columns 0 and 4, and row 1 in columns 2 and 6.
    const every = 2 ** Math.max(0, 16 - zoom);
    for (const i of columns) {
      for (const j of rows) {
        for (const part of zoom > 16 ? [0.25, 0.75] : [0.5]) {
          const [u, v, size] = [i * QUARTER, j * QUARTER, zoom > 15 ? 11 : 10] as const;
          const [across, upright]: [Point, Point] = [
            [u + part * QUARTER, v],
            [u, v + part * QUARTER],
          ];
          if ((i + 2 * j) % every === 0 && !isGreen(...across))
            label(`Av. ${pick(names.roads, j, 5)}`, ...across, { size, along: [60, 0] });
          if ((2 * i + j + 1) % every === 0 && !isGreen(...upright))
            label(`Calz. ${pick(names.roads, i, 6)}`, ...upright, { size, along: [0, -60] });
        }
      }
    }
  }

  // Woods and lakes
  for (const i of grouped(columns, DISTRICT)) {
    for (const j of grouped(rows, DISTRICT)) {
      const it = greenery(i, j);
      if (!it) continue;
      const corners = zoom > 12 ? 72 : 18;
      const ring = (part: number) =>
        area(
          Array.from({ length: corners }, (_, k) => {
            const angle = (k * 2 * Math.PI) / corners;
            return place(
              it.u + part * it.radius(angle) * Math.cos(angle),
              it.v + part * it.radius(angle) * Math.sin(angle),
            );
          }),
        );
      drawn[it.lake ? 'lakes' : 'woods'] += ring(1);
      if (!it.lake && zoom > 13) drawn.paths += ring(0.45) + ring(0.8);
      if (zoom > 12)
        label(`${it.lake ? 'Lago' : 'Bosque'} ${pick(names.roads, i, j)}`, it.u, it.v, {
          size: 11,
          colour: it.lake ? colours.blue : colours.green,
        });
    }
  }

  // Rivers, which stay between two avenues, and a few main roads that cross the grid at an angle
  const run = (v: number, slope: number, wave: number) => {
    const points: Point[] = [];
    // `west` is a district edge, and from zoom 10 up the stride divides a district's length, so
    // all tiles compute the same points along the curve.
    for (let u = west; u <= east; u += stride) points.push(place(u, v + slope * u + wave * Math.sin(u / 1900 + v)));
    return road(points);
  };
  // One river for every 18 rows, along the middle of a quarter. Its wave of 330 units is less than
  // half a quarter, 512, which keeps it between the avenues.
  for (const k of grouped(rows, 18)) drawn.rivers += run((k * 18 + 9.5) * QUARTER, 0, 330);
  const apart = 13 * QUARTER;
  // These roads follow v = k × apart + 0.62 × u, plus a wave. The loop covers the offsets between
  // a line through the north-east corner of the area and one through the south-west corner.
  for (let k = Math.floor((north - 0.62 * east) / apart); k * apart < south - 0.62 * west; k++)
    drawn.main += run(k * apart, 0.62, 250);

  // Names of quarters, about one in each tile
  const level = Math.max(0, 15 - zoom);
  for (const i of grouped(columns, 2 ** level)) {
    for (const j of grouped(rows, 2 ** level)) {
      const [a, b] = namesake(level, i, j);
      const middle: Point = [(a + 0.5) * QUARTER, (b + 0.5) * QUARTER];
      // The list index grows by 1 to the east and by 12 to the south: quarter (3, 1) has index 15,
      // La Cantera. `Math.abs` keeps the index valid for negative quarters.
      if (!isGreen(...middle))
        label(names.quarters[Math.abs(a + 12 * b) % names.quarters.length]!.toUpperCase(), ...middle, { spaced: 9 });
    }
  }

  // Exponents below 1 make roads shrink more slowly than the map: at zoom 15 a main road is about
  // 11 pixels wide instead of 6. Rivers keep their true scale down to 1.4 pixels.
  const wide = {
    street: 9 * scale ** 0.72,
    avenue: 17 * scale ** 0.62,
    main: 24 * scale ** 0.54,
    river: Math.max(1.4, 52 * scale),
  };
  const fill = (data: string, colour: string, more = '') => data && `<path fill="${colour}" d="${data}"${more}/>`;
  const stroke = (data: string, colour: string, size: number) =>
    data && `<path fill="none" stroke="${colour}" stroke-width="${short(size)}" stroke-linejoin="round" d="${data}"/>`;
  // This is the painting order. A wider stroke in the edge colour lies under the white one and
  // leaves a thin border. Main roads come after the rivers and so cross them like bridges, and
  // names come last. Layers that are empty or switched off at this zoom are filtered out.
  return [
    `<path fill="${colours.land}" d="M0 0h${width}v${height}H0z"/>`,
    fill(drawn.buildings, colours.building),
    stroke(drawn.streets, colours.street, wide.street),
    fill(drawn.gardens, colours.park, ` stroke="${colours.street}" stroke-width="${short(wide.street)}"`),
    zoom > 12 && stroke(drawn.avenues, colours.edge, wide.avenue + 1.4),
    stroke(drawn.avenues, colours.street, wide.avenue),
    fill(drawn.woods, colours.park),
    stroke(drawn.paths, colours.path, wide.street * 0.7),
    zoom > 12 && stroke(drawn.rivers, colours.park, wide.river * 2.2),
    stroke(drawn.rivers, colours.water, wide.river),
    fill(drawn.lakes, colours.water),
    zoom > 11 && stroke(drawn.main, colours.edge, wide.main + 2),
    stroke(drawn.main, colours.street, wide.main),
    `<g stroke="#fff" stroke-width="26" stroke-linejoin="round" paint-order="stroke">${labels.join('')}</g>`,
  ]
    .filter(Boolean)
    .join('');
}

/** The map tile (256 × 256 pixels) with these tile numbers. Below zoom 10 it is only the background colour. */
export const tile = (x: number, y: number, zoom: number): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256">${
    zoom < 10 ? `<path fill="${colours.land}" d="M0 0h256v256H0z"/>` : plan(x * 256, y * 256, 256, 256, zoom)
  }</svg>`;
