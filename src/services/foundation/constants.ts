/** Features that a build can leave out. One that also has a dictionary switch is on only when both are. */
export const FeatureFlags = {
  faceId: true,
  favoritos: true,
  cupones: true,
  disponibilidad: true,
  deeplinks: true,
};

/** Fixed values that several screens and services share. */
export const AppConstants = {
  // Start-up
  /** The app event that carries the start-up milestones. */
  EVENT_SPLASH_HIDE: 'SplashScreen:hide',
  /** After these the splash screen goes away. */
  SPLASH_MILESTONES: ['platform ready', 'redirect-page'] as readonly string[],
  /** Milliseconds from a first page's load to its milestone. */
  DELAY_REDIRECT_PAGE: 1000,
  M_PERFORMANCE_ENABLED: false,

  // Screens
  /** Milliseconds. */
  TOAST_DURATION: 2500,
  /** Milliseconds. */
  TOAST_DURATION_LOGIN: 3500,
  NAV_OPTIONS_FORWARD: { animate: true, direction: 'forward' },
  /** The side menu of a phone that has never been online. Each entry's `referencia` decides what it does. */
  DEFAULT_MENU_JSON: JSON.stringify([
    { id: '19', referencia: '16', nombre: 'Departamentos', submenu: false },
    { id: '1', referencia: '2', nombre: 'Mapa de sucursales', submenu: false },
    { id: '11', referencia: '10', nombre: 'Favoritos', submenu: false },
    { id: '12', referencia: '12', nombre: 'Cupones', submenu: false },
    { id: '18', referencia: '17', nombre: 'Escanear código QR', submenu: false },
  ]),

  // Servers
  /** Sent with what is asked for a signed-in person as JSON. */
  JSON_HEADERS: { 'Content-Type': 'application/json' },
  HTTP_OK: 200,
  HTTP_BAD_REQUEST: 400,
  HTTP_UNAUTHORIZED: 401,
  HTTP_NOT_FOUND: 404,
  FACEBOOK_FIELDS: 'first_name,last_name,email,id,picture',
  /** The person's attribute that holds the second surname. */
  ATTR_SECOND_LAST_NAME: 'addressField1',

  // Content: where news and banners are shown
  UBICACION_GLOBAL: 'Global',

  /** A dictionary setting with this value is not set. */
  USE_DEFAULT: 'use-default',

  // Order of a product list; the server's own order is by relevance
  ORDER_BY_RELEVANCE: '',
  ORDER_BY_PRICE_LOW: '3',
  ORDER_BY_PRICE_HIGH: '4',
  ORDER_BY_NEWEST: '5',

  // What a tap on a home banner opens
  BANNER_ACTION_CATEGORY: '1',
  BANNER_ACTION_SEARCH: '2',
  BANNER_ACTION_NEWS: '3',

  // How the web services know a user: whether he has just signed in, and which customer numbers he has
  LOGIN_HISTORICO_YES: '1',
  LOGIN_HISTORICO_NO: '0',
  TIPO_USER_NONE: 1,
  TIPO_USER_KZVALE: 3,
  TIPO_USER_CLUB_CARD: 4,
  TIPO_USER_BOTH: 6,
} as const;
