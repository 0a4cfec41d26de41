import { inject } from '@angular/core';
import type { CatalogGroupView } from '@services/api/records/catalogue';
import type { Attraction, Noticia } from '@services/api/records/content';
import type { PersonWebApp } from '@services/api/records/person';
import type { StoreId } from '@services/api/records/store';
import { settings } from '../../../settings';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';

/** The picture of a news or content item, for a list or for its own page. */
export function getCustomImg(item: Partial<Pick<Noticia, 'img' | 'imagenes'>>, kind = 'listado'): string {
  const { listadov4, fotov4 } = item.imagenes ?? {};
  const [picture] = (kind === 'listado' ? listadov4?.listado : fotov4?.vista) ?? [];
  return picture?.base64 || item.img || settings.noPicture;
}

/** Where the pictures that the servers name are found. */
export function imageOperations() {
  const globalVars = inject(GlobalVarsProvider);
  const { storeIdQuenforta, storeIdKzstreet } = inject(AppConfigProvider).env.ecommerce;

  function picturesOf(storeId: StoreId): { base: string; folder: string } {
    switch (String(storeId)) {
      case storeIdQuenforta:
        return { base: globalVars.REPLACE_URL_IMG_BANNER_QUENFORTA, folder: 'QuenfortaStorefrontAssetStore' };
      case storeIdKzstreet:
        return { base: globalVars.REPLACE_URL_IMG_BANNER_VELOXTR, folder: 'ZezeriStorefrontAssetStore' };
      default:
        return { base: '', folder: '' };
    }
  }

  return {
    /** The full address of a product's picture; empty when it has none. */
    getImgProducto(path?: string | null): string {
      if (!path || path.includes('http')) return path ?? '';
      return globalVars.baseUrlImgCatalog + (path.includes('/wcsstore/') ? '' : '/wcsstore/') + path;
    },
    /** The profile picture. */
    getImgPerfil(person?: PersonWebApp | null): string {
      return person?.imagenes?.foto?.perfil?.[0]?.base64 || AppConstants.DEFAULT_PROFILE_PICTURE;
    },
    /** The banners with their square pictures. */
    getAttractionByAspectRatio(banners: Attraction[]): Attraction[] {
      return banners.map((banner) => {
        const { path, base64 } = banner['1242x1242'] ?? banner.img;
        return { ...banner, img: { ...banner.img, path, base64 } };
      });
    },
    /** The categories with the full addresses of their pictures in that chain's own folder. */
    replaceUrlImg<T extends CatalogGroupView>(categories: T[], storeId: StoreId): (T & { img: string })[] {
      const { base, folder } = picturesOf(storeId);
      return categories.map((category) => {
        const { thumbnail } = category;
        const img = thumbnail ? base + thumbnail.replace('ExtendedSitesCatalogAssetStore', folder) : '';
        return { ...category, thumbnail: img, img };
      });
    },
  };
}
