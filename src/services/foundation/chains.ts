import type { ChainConfiguration, ContentLocation } from '../api/records/content';

type ServedPicture = keyof ChainConfiguration['data'];

/**
 * A store chain. Its colours are in `theme.css`, under `.chain-<name>`. Its texts and settings come with the dictionary,
 * under keys that end in its store id.
 */
export interface Chain {
  name: string;
  storeId: string;
  /** The place that its news and banners have on the servers. */
  ubicacion: ContentLocation;
  /** Where its category pictures are: the dictionary key of their address, and their folder there. */
  categoryPictures: { key: string; folder: string };
  /** How its wish lists identify a product. */
  favouritesBy: 'productId' | 'partNumber';

  /** In colour, for a light background. */
  logo: string;
  logoWhite: string;
  /** For a background in the chain's main colour. */
  logoOnAccent: string;
  mark: string;
  /** The mark as a pin on the map. */
  pin: string;
  /** Its door on the first screen, where the customer chooses a chain. */
  door: string;
  /** The web configuration may have newer pictures for that screen, under these keys. */
  served: { door: ServedPicture; logoWhite: ServedPicture };
  /** The background of the department list. */
  departments: string;
  /** An open shoe box, for screens that have nothing to show. */
  empty: string;
  /** For customers without a profile picture. */
  profile: string;
  shopFront: string;
  /** A price label with the code to scan. */
  shelfLabel: string;
}

/** The chains, the main one first. */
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

/** All customer accounts are kept here, whichever chain people shop in. The app also starts in this chain. */
export const mainChain = chains[0];

/** The chain with this store id, as text or as a number. */
export const chainOf = (storeId: unknown): Chain | undefined =>
  chains.find((chain) => chain.storeId === String(storeId));

/** Everything that has offers and facets of its own: the chains, and kzdirecto, which has no store in the app. */
export const salesChannels = [...chains.map(({ storeId }) => storeId), '715840484'];
