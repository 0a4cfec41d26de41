/** One family of line icons: a 24 px grid, round ends, drawn in the colour of the text. */
export const icons = {
  menu: '<path d="M4 7h16M4 12h11M4 17h16"/>',
  search: '<circle cx="11" cy="11" r="6.5"/><path d="M16 16l4.5 4.5"/>',
  cart: '<path d="M2.5 4h2.2a1 1 0 0 1 1 .8L7.9 15.2a1.5 1.5 0 0 0 1.5 1.2h8.3a1.5 1.5 0 0 0 1.5-1.2L20.8 7.8H6.4"/><path d="M9.8 20.3h.01M17.4 20.3h.01" stroke-width="2.9"/>',
  back: '<path d="M14.5 5l-7 7 7 7"/>',
  next: '<path d="M9.5 5l7 7-7 7"/>',
  arrow: '<path d="M5 12h14M13 6l6 6-6 6"/>',
  home: '<path d="M4 10.5L12 4l8 6.5V19a1.5 1.5 0 0 1-1.5 1.5H14.5v-5.5h-5v5.5H5.5A1.5 1.5 0 0 1 4 19z"/>',
  paper:
    '<path d="M5 4.5h11v15H6.5A2.5 2.5 0 0 1 4 17V5.5a1 1 0 0 1 1-1zM16 9h4v8a2.5 2.5 0 0 1-2.5 2.5H16M7.5 8.5h5M7.5 12h5M7.5 15.5h3"/>',
  bell: '<path d="M6 10a6 6 0 0 1 12 0c0 5 2 6.5 2 6.5H4S6 15 6 10zM10 19.8a2.2 2.2 0 0 0 4 0"/>',
  store:
    '<path d="M4.5 10v9.5h15V10M3.5 9.3L5.2 4.5h13.6l1.7 4.8a2.6 2.6 0 0 1-4.3 1.1 3 3 0 0 1-4.2 0 3 3 0 0 1-4.2 0A2.6 2.6 0 0 1 3.5 9.3zM10 19.5V15h4v4.5"/>',
  qr: '<rect x="4" y="4" width="6" height="6" rx="1.2"/><rect x="14" y="4" width="6" height="6" rx="1.2"/><rect x="4" y="14" width="6" height="6" rx="1.2"/><path d="M14 14v2.5M14 20h2.5M17.2 14H20v3M20 20h.01"/>',
  funnel: '<path d="M4 5.5h16l-6.2 7.3v5l-3.6 1.9v-6.9z"/>',
  heart: '<path d="M12 20S4 15.2 4 9.3A4.3 4.3 0 0 1 12 7a4.3 4.3 0 0 1 8 2.3C20 15.2 12 20 12 20z"/>',
  chat: '<path d="M12 4.5c4.7 0 8.5 3.2 8.5 7.2s-3.8 7.2-8.5 7.2c-1.1 0-2.2-.2-3.2-.5L4.5 20l1.2-3.4a6.7 6.7 0 0 1-2.2-4.9c0-4 3.8-7.2 8.5-7.2z"/><path d="M8.5 11.8h.01M12 11.8h.01M15.5 11.8h.01" stroke-width="2.6"/>',
  shirt: '<path d="M9 4.5L4 7.3l1.8 4.2L8 10.7v8.8h8v-8.8l2.2.8L20 7.3l-5-2.8a3 3 0 0 1-6 0z"/>',
  pin: '<path d="M12 20.5s6.5-5.6 6.5-10.7a6.5 6.5 0 0 0-13 0c0 5.1 6.5 10.7 6.5 10.7z"/><circle cx="12" cy="9.8" r="2.3"/>',
  tag: '<path d="M4 5.5A1.5 1.5 0 0 1 5.5 4h6l8.1 8.1a1.5 1.5 0 0 1 0 2.1l-5.4 5.4a1.5 1.5 0 0 1-2.1 0L4 11.5z"/><path d="M8.3 8.3h.01" stroke-width="2.8"/>',
  phone:
    '<path d="M6 4h3l1.5 4-2 1.5a11 11 0 0 0 6 6l1.5-2 4 1.5v3a1.8 1.8 0 0 1-2 1.8A16 16 0 0 1 4.2 6 1.8 1.8 0 0 1 6 4z"/>',
  pencil: '<path d="M5 19l.8-3.7L15.5 5.6a1.7 1.7 0 0 1 2.4 0l.5.5a1.7 1.7 0 0 1 0 2.4L8.7 18.2z"/>',
  trash: '<path d="M5 7h14M10 7V4.5h4V7M7 7l.8 12.5h8.4L17 7"/>',
  truck:
    '<path d="M3.5 6.5h10.5v10H3.5zM14 10h3.7l2.8 3.2v3.3H14"/><circle cx="7.5" cy="17.5" r="1.8" fill="var(--accent-soft)"/><circle cx="16.7" cy="17.5" r="1.8" fill="var(--accent-soft)"/>',
  swap: '<path d="M5 9.5h12.5M14 6l3.5 3.5L14 13M19 14.5H6.5M10 11l-3.5 3.5L10 18"/>',
  card: '<path d="M5 5.5h14A1.5 1.5 0 0 1 20.5 7v10a1.5 1.5 0 0 1-1.5 1.5H5A1.5 1.5 0 0 1 3.5 17V7A1.5 1.5 0 0 1 5 5.5zM3.5 10h17M7 14.8h3.5"/>',
  help: '<circle cx="12" cy="12" r="8.3"/><path d="M9.6 9.7a2.5 2.5 0 1 1 3.5 2.3c-.8.4-1.1.8-1.1 1.7M12 16.6h.01"/>',
  check: '<path d="M5 12.5l4.5 4.5L19 7.5"/>',
  close: '<path d="M6 6l12 12M18 6L6 18"/>',
  down: '<path d="M5 9.5l7 7 7-7"/>',
  calendar:
    '<path d="M5.5 5.5h13A1.5 1.5 0 0 1 20 7v11.5a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 18.5V7a1.5 1.5 0 0 1 1.5-1.5zM4 10h16M8 3.5v4M16 3.5v4"/>',
};

/**
 * Derived from the keys, so a new entry above is at once a valid name, and removing or renaming
 * one makes the compiler report the places that still use it. The check ends at compile time: a
 * name cast from data that isn't a key gives `undefined` as markup. An entry holds only the inside
 * of the `svg` element; `IconComponent` adds the element and its `viewBox`, so coordinates run
 * from 0 to 24. Dots are lines of almost no length with a wide stroke: `M8.3 8.3h.01` in `tag`
 * becomes a round point through the round line ends.
 */
export type IconName = keyof typeof icons;
