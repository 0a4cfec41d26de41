import type { ChainConfiguration, ContentLocation } from '../api/records/content';

type ServedPicture = keyof ChainConfiguration['data'];

/**
 * A store chain. Its colours are in `theme.css`, under `.chain-<name>`. Its texts and settings are in the dictionary,
 * under keys that end in its store id.
 */
export interface Chain {
  name: string;
  storeId: string;
  /** The name under which the servers keep this chain's news and banners. */
  ubicacion: ContentLocation;
  /** Where its category pictures are: the dictionary key of the base URL, and the folder below it. */
  categoryPictures: { key: string; folder: string };
  /** The field that identifies a product in this chain's wish lists. */
  favouritesBy: 'productId' | 'partNumber';

  /** The coloured logo, for light backgrounds. */
  logo: string;
  logoWhite: string;
  /** For backgrounds in the chain's main colour. */
  logoOnAccent: string;
  mark: string;
  /** The mark as a pin on the map. */
  pin: string;
  /** The picture to tap on the first screen, where the customer chooses a chain. */
  door: string;
  /** The keys under which the web configuration may have newer versions of these two pictures. */
  served: { door: ServedPicture; logoWhite: ServedPicture };
  /** The background of the department list. */
  departments: string;
  /** An open shoe box, for pages that have nothing to show. */
  empty: string;
  /** For customers without a profile picture. */
  profile: string;
  shopFront: string;
  /** A price label with the code to scan. */
  shelfLabel: string;
}

/** All chains. The main one comes first. */
export const chains: readonly Chain[] = [
  {
    name: 'quenforta',
    storeId: '1',
    ubicacion: 'Home',
    categoryPictures: { key: 'REPLACE_URL_IMG_BANNER_QUENFORTA', folder: 'QuenfortaStorefrontAssetStore' },
    favouritesBy: 'productId',
    logo: 'assets/img/logo-quenforta-azul.svg',
    logoWhite: 'assets/img/quenforta-logo-blanco.svg',
    logoOnAccent: 'assets/img/quenforta-logo-blanco.svg',
    mark: 'assets/img/mark-quenforta.svg',
    pin: 'assets/img/pin-quenforta.svg',
    door: 'assets/img/puerta-quenforta.webp',
    served: { door: 'kz_1256', logoWhite: 'kz_logo' },
    departments: 'assets/img/categoria-quenforta.webp',
    empty: 'assets/img/vacio-quenforta.svg',
    profile: 'assets/icon/user-focus.svg',
    shopFront: 'assets/img/tienda-quenforta.webp',
    shelfLabel: 'assets/img/etiqueta-quenforta.webp',
  },
  {
    name: 'kzstreet',
    storeId: '715839934',
    ubicacion: 'ZuveDederu',
    categoryPictures: { key: 'REPLACE_URL_IMG_BANNER_VELOXTR', folder: 'ZezeriStorefrontAssetStore' },
    favouritesBy: 'partNumber',
    logo: 'assets/img/kzstreet-logo.svg',
    logoWhite: 'assets/img/kzstreet-logo-blanco.svg',
    logoOnAccent: 'assets/img/kzstreet-logo.svg',
    mark: 'assets/img/mark-kzstreet.svg',
    pin: 'assets/img/pin-kzstreet.svg',
    door: 'assets/img/puerta-kzstreet.webp',
    served: { door: 'kzstreet_1256', logoWhite: 'kzstreet_logo' },
    departments: 'assets/img/categoria-kzstreet.webp',
    empty: 'assets/img/vacio-kzstreet.svg',
    profile: 'assets/icon/user-focus-kzstreet.svg',
    shopFront: 'assets/img/tienda-kzstreet.webp',
    shelfLabel: 'assets/img/etiqueta-kzstreet.webp',
  },
];

/**
 * All customer accounts belong to this chain, even if the customer shops in the other one. The app also starts in this
 * chain.
 */
export const mainChain = chains[0];

/** Finds a chain by its store id, given as text or as a number. */
export const chainOf = (storeId: unknown): Chain | undefined =>
  chains.find((chain) => chain.storeId === String(storeId));

/**
 * The store ids of everything that has its own offers and filters: the chains, and kzdirecto, which has no store in the
 * app.
 */
export const salesChannels = [...chains.map(({ storeId }) => storeId), '715840484'];
