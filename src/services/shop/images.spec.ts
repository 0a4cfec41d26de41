/*
 * Runs the picture helpers with a dictionary of two base URLs and compares the results with exact
 * paths.
 */
import { TestBed } from '@angular/core/testing';
import { facadeWith } from '../../testing/facade';
import { getCustomImg, imageOperations } from './images';

it('returns the URLs of all kinds of pictures', () => {
  facadeWith({ BASE_URL_IMG_CATALOG: '/img', REPLACE_URL_IMG_BANNER_VELOXTR: '/kz' });
  const images = TestBed.runInInjectionContext(imageOperations);
  // A full URL stays as it is, '/wcsstore/a.png' only gets the base in front, and 'a.png' also
  // gets the '/wcsstore/' folder in between.
  const paths = ['https://a.mx/1.png', '/wcsstore/a.png', 'a.png'].map((path) => images.getImgProducto(path));
  expect(paths).toEqual(['https://a.mx/1.png', '/img/wcsstore/a.png', '/img/wcsstore/a.png']);
  const categories = ['/wcsstore/ExtendedSitesCatalogAssetStore/a.png', undefined].map((thumbnail) => ({
    uniqueID: '1',
    name: '',
    thumbnail,
  }));
  // The chain's own folder replaces the shared one in the path. A category without a thumbnail
  // gets an empty text, not the bare base URL.
  const pictures = images.replaceUrlImg(categories, 715839934).map(({ img }) => img);
  expect(pictures).toEqual(['/kz/wcsstore/ZezeriStorefrontAssetStore/a.png', '']);
  const imagenes = { fotov4: { vista: [{ base64: 'data:1' }] } };
  expect(getCustomImg({ img: '/n.png', imagenes }, 'vista')).toBe('data:1');
  expect(getCustomImg({ img: '/n.png', imagenes })).toBe('/n.png');
  expect(getCustomImg({})).toContain('sin-foto');
  // Banner 1 has neither picture, so it is dropped.
  const banners = [{ id: 1 }, { id: 2, img: { path: '/b.png' } }, { id: 3, '1242x1242': { base64: 'data:3' } }];
  expect(images.getAttractionByAspectRatio(banners as never).map(({ id }) => id)).toEqual([2, 3]);
});
