import { environment } from './config';

const { urlImgCatalog } = environment.resources;

/**
 * Like `FirstTexts`, for the entries of the dictionary that hold the address of a picture. They aren't among those,
 * because the sandbox takes those over and has addresses of its own.
 */
export const PictureAddresses: Readonly<Record<string, string>> = {
  BASE_URL_IMG_CATALOG: urlImgCatalog,
  REPLACE_URL_IMG_BANNER_QUENFORTA: urlImgCatalog,
  REPLACE_URL_IMG_BANNER_VELOXTR: urlImgCatalog,
  QA_BASE_URL_IMG_CATALOG: urlImgCatalog,
  QA_REPLACE_URL_IMG_BANNER_QUENFORTA: urlImgCatalog,
  QA_REPLACE_URL_IMG_BANNER_VELOXTR: urlImgCatalog,
  'icon-envio-detalles-producto': `${urlImgCatalog}/iconos/envio.svg`,
  'icon-recibe-detalles-producto': `${urlImgCatalog}/iconos/envio.svg`,
  'icon-devolucion-detalles-producto': `${urlImgCatalog}/iconos/devolucion.svg`,
  'icon-credito-devolucion-detalles-producto': `${urlImgCatalog}/iconos/pago.svg`,
  'icon-tienes-dudas-detalles-producto': `${urlImgCatalog}/iconos/ayuda.svg`,
};
