import { inject } from '@angular/core';
import type { ShipmentProduct } from '@services/api/records/cart';
import type { CatalogEntryView, CatalogGroupView } from '@services/api/records/catalogue';
import type { Attraction, Noticia } from '@services/api/records/content';
import type { PersonWebApp } from '@services/api/records/person';
import type { StoreId } from '@services/api/records/store';
import { settings } from '../../settings';
import { chainOf, mainChain } from '@services/foundation/chains';
import { AppConfigProvider } from '@services/foundation/config';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';

const BUILT_ADDRESSES = 'carga-de-imagenes-de-url-construida';

/** Returns the picture of a news or content item, either for a list or for its own page. */
export function getCustomImg(item: Partial<Pick<Noticia, 'img' | 'imagenes'>>, kind = 'listado'): string {
  const { listadov4, fotov4 } = item.imagenes ?? {};
  const [picture] = (kind === 'listado' ? listadov4?.listado : fotov4?.vista) ?? [];
  return picture?.base64 || item.img || settings.noPicture;
}

/** Returns the code in the file names of a product's pictures. All SKUs of the product share them. */
function pictureCode({ catalogEntryTypeCode: type, partNumber }: CatalogEntryView): string {
  const code = { ItemBean: partNumber?.split('-').slice(0, 2).join('-'), ProductBean: partNumber }[type];
  return (code ?? '').replace(/^00/, '');
}

/** Functions that return the URLs of pictures. */
export function imageOperations() {
  const globalVars = inject(GlobalVarsProvider);
  const dictionary = inject(TranslateProvider);
  const { imgQa, urlImgCatalog } = inject(AppConfigProvider).env.resources;

  /** Returns the dictionary's base URL for a kind of picture. */
  const baseOf = (key: string) => dictionary.setting(imgQa ? `QA_${key}` : key) ?? urlImgCatalog;

  function getImgProducto(path?: string | null): string {
    if (!path || path.includes('http')) return path ?? '';
    return baseOf('BASE_URL_IMG_CATALOG') + (path.includes('/wcsstore/') ? '' : '/wcsstore/') + path;
  }

  return {
    /** Returns the full URL of a product's picture, or an empty text if it has none. */
    getImgProducto,
    /** Whether the URLs of a product's pictures are built from its part number. */
    buildsAddresses: () => dictionary.isActive(BUILT_ADDRESSES),
    /** Builds such a URL. `place` is the number of the picture, starting with 1. */
    builtImgProducto(entry: CatalogEntryView, place = 1): string {
      const [prefix, suffix] = ['prefix', 'sufix'].map(
        (part) => dictionary.setting(`${part}-${BUILT_ADDRESSES}`) ?? '',
      );
      return getImgProducto(prefix + pictureCode(entry) + suffix.replace('{index}', String(place)));
    },
    /** Returns the picture of an item in a parcel. */
    getImgPaquete({ generic, color }: Pick<ShipmentProduct, 'generic' | 'color'>): string {
      const prefix = dictionary.setting(`prefix-${BUILT_ADDRESSES}-thumnail`) ?? '';
      const suffix = dictionary.setting(`sufix-${BUILT_ADDRESSES}`) ?? '';
      return getImgProducto(`${prefix}${generic}-${color}${suffix.replace('{index}', '1')}`);
    },
    /** Returns the profile picture or, if there is none, a figure in the colours of the current chain. */
    getImgPerfil(person?: PersonWebApp | null): string {
      return person?.imagenes?.foto?.perfil?.[0]?.base64 || (chainOf(globalVars.storeId) ?? mainChain).profile;
    },
    /** Returns the banners with their square pictures. Leaves out those that have no picture. */
    getAttractionByAspectRatio(banners: Attraction[]): Attraction[] {
      return banners.flatMap((banner) => {
        const { path, base64 } = banner['1242x1242'] ?? banner.img ?? {};
        return path || base64 ? { ...banner, img: { ...banner.img, path, base64 } } : [];
      });
    },
    /** Returns the categories with the full URLs of their pictures, which are in the chain's own folder. */
    replaceUrlImg<T extends CatalogGroupView>(categories: T[], storeId: StoreId): (T & { img: string })[] {
      const { key, folder } = (chainOf(storeId) ?? mainChain).categoryPictures;
      const base = baseOf(key);
      return categories.map((category) => {
        const { thumbnail } = category;
        const img = thumbnail ? base + thumbnail.replace('ExtendedSitesCatalogAssetStore', folder) : '';
        return { ...category, thumbnail: img, img };
      });
    },
  };
}
