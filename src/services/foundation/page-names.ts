import type { pageRegistry } from '../../app/page-registry';

/** The type of the page registry. Only the type is imported, so services don't depend on any page. */
export type PageNames = typeof pageRegistry;

/** The name of a page. Pages are opened by name, and the compiler rejects a name without a page. */
export type PageName = keyof PageNames;
