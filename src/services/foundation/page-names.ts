import type { pageRegistry } from '../../app/page-registry';

/** The app's table of pages. Only its type is used here, so nothing below the app depends on a page. */
export type PageNames = typeof pageRegistry;

/** The names by which pages open one another. A name that has no page doesn't compile. */
export type PageName = keyof PageNames;
