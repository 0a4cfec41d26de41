/** Where news and banners are shown: both chains, the main chain, the second chain. */
export type ContentLocation = 'Global' | 'Home' | 'ZuveDederu';

export interface Noticia {
  id: number | string;
  titulo: string;
  created: string;
  /** The article as HTML. It may contain markers that become buttons to the catalogue. */
  descripcion_es: string;
  img?: string;
  imagenes?: {
    listadov4?: { listado?: { base64: string }[] };
    fotov4?: { vista?: { base64: string }[] };
  };
}

export interface NewsQuery {
  limit?: number;
  page?: number;
  ubicacion?: ContentLocation;
}

export interface NewsList {
  data: { noticias?: Noticia[] | null };
}

export interface NewsItem {
  /** 200 when found. */
  header?: number | string;
  data: Noticia | null;
}

export interface BannerImage {
  path: string;
  base64?: string;
}

/** A banner of the store home. */
export interface Attraction {
  id: number | string;
  /** The title. "." means that there is none. */
  descripcion: string;
  img: BannerImage;
  '1242x1242': BannerImage;
  /** "1" when the banner has a button. */
  tiene_boton?: string;
  texto_boton?: string;
  /** What the banner opens: "1" a category, "2" a search, "3" the news in `noticia`, 0 nothing. */
  action?: {
    tipo: string | number;
    category_child?: string;
    category?: string;
    category_top?: string;
    open_search?: string;
  };
  noticia?: Noticia;
}

export interface Banners {
  data: { attractions?: Attraction[] };
}

export interface DictionaryAnswer {
  data: { diccionarios?: Record<string, string> };
}

export interface MenuItem {
  id: string;
  /** Determines what the entry opens. */
  referencia: string;
  nombre: string;
  submenu: boolean;
}

export interface Menus {
  data: { menus?: MenuItem[] };
}

export interface AcceptedVersions {
  data: string[];
}

/** Image URLs of the two chains. */
export interface ChainConfiguration {
  data: { kz_logo: string; kzstreet_logo: string; kz_1256: string; kzstreet_1256: string };
}

export interface InterestCatalogue {
  data: { intereses: { id: number | string; [field: string]: unknown }[] };
}

export interface UserInterests {
  data?: { intereses?: { interes_id: number | string; interes: string }[] };
}

export interface InterestChange {
  user_id: string;
  interes_id: number | string;
}

export interface GeofenceNotification {
  title: string;
  text: string;
  icon?: string | null;
  openAppOnClick: boolean;
  data?: unknown;
}

export interface GeofenceLocation {
  latitude: number;
  longitude: number;
  /** Metres. */
  radius: number;
  transitionType: number;
  notifications?: GeofenceNotification[];
}

export interface Geofences {
  data?: { ubicaciones?: GeofenceLocation[] };
}

export interface Favorito {
  /** 200 means success. */
  header: number | string;
  message?: { favoritos?: { item_id: number | string }[] };
}

export interface QrAnswer {
  /** 0 when the scanned code leads to a page. */
  error: number;
  url?: string;
}

/** A content slot of the commerce server. */
export interface EspotAnswer {
  MarketingSpotData?: {
    baseMarketingSpotActivityData?: {
      marketingContentDescription?: { marketingText?: string }[];
    }[];
  }[];
}
