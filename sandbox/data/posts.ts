/*
 * Serves the posts of a few fixed accounts in pages, in the shape of a social network's reply. The
 * cursor is simply the position of the next post, written as text, so nothing is remembered
 * between calls. An unknown account gives null.
 */
import { DAY } from './days.ts';

/** Posts of the shops' accounts on the social network, newest first. */
const posts: Record<string, [picture: string, caption: string, likes: number][]> = {
  'kzstreet.roma': [
    [
      'banners/azotea',
      'La Azotea Mid ya está en el Taller Roma. Pasa a probártela antes del sábado. #kzstreet\nhttps://kzstreet.example/azotea-mid',
      1204,
    ],
    ['banners/kalle', 'Para la última función y el camino de regreso. Sudaderas Kalle, #kzstreet', 540],
    ['noticias/taller', 'Hoy cerramos a las seis: inventario.', 38],
    ['noticias/gorras', 'Cada tanda sale con su número bordado por dentro. #kzstreet', 771],
  ],
  barrio27: [
    ['noticias/mural', 'Tres semanas, once botes de pintura y una pared que llevaba años en blanco. #kzstreet', 862],
    ['noticias/liga', 'Ocho equipos, una cancha. Nos vemos el sábado. #Quenforta', 415],
  ],
};
const PAGE_SIZE = 3;

/** An account with one page of its posts. `after` is the cursor that came with the page before. */
export function socialAccount(username: string, after: string, origin: string) {
  const all = posts[username];
  if (!all) return null;
  // An empty or non-numeric cursor starts at the newest post.
  const start = Number(after) || 0;
  // Dates count from the position in the whole list, so they keep falling across pages: the post
  // at position 3 is 8 days and some hours old.
  const data = all.slice(start, start + PAGE_SIZE).map(([picture, caption, like_count], index) => ({
    username,
    caption,
    like_count,
    media_type: 'IMAGE',
    media_url: `${origin}/img/${picture}.webp`,
    timestamp: new Date(Date.now() - (start + index + 1) * 2 * DAY - username.length * 3_600_000).toISOString(),
  }));
  // With four posts, the first page carries the cursor "3". The second page computes 6, which is
  // past the end, so it has no paging and the reader stops.
  const next = start + PAGE_SIZE;
  return {
    profile_picture_url: `${origin}/img/cadenas/kzstreet.webp`,
    media: { data, ...(next < all.length && { paging: { cursors: { after: String(next) } } }) },
  };
}
