/** Features that can be switched off in a build. Some also have a switch in the dictionary: then both must be on. */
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
  /** The app event that reports each finished step of the start. */
  EVENT_SPLASH_HIDE: 'SplashScreen:hide',
  /** The splash screen closes after these steps. */
  SPLASH_MILESTONES: ['platform ready', 'redirect-page'] as readonly string[],
  /** Milliseconds between the moment a first page is loaded and its step "redirect-page". */
  DELAY_REDIRECT_PAGE: 1000,
  M_PERFORMANCE_ENABLED: false,

  // Screens
  /** Milliseconds. */
  TOAST_DURATION: 2500,
  /** Milliseconds. */
  TOAST_DURATION_LOGIN: 3500,
  NAV_OPTIONS_FORWARD: { animate: true, direction: 'forward' },
  /** The side menu until the servers' version has been loaded. `referencia` decides what an entry opens. */
  DEFAULT_MENU_JSON: JSON.stringify([
    { id: '19', referencia: '16', nombre: 'Departamentos', submenu: false },
    { id: '1', referencia: '2', nombre: 'Mapa de sucursales', submenu: false },
    { id: '11', referencia: '10', nombre: 'Favoritos', submenu: false },
    { id: '12', referencia: '12', nombre: 'Cupones', submenu: false },
    { id: '18', referencia: '17', nombre: 'Escanear código QR', submenu: false },
  ]),

  // Servers
  /** Headers of JSON requests that are made for a signed-in customer. */
  JSON_HEADERS: { 'Content-Type': 'application/json' },
  HTTP_OK: 200,
  HTTP_BAD_REQUEST: 400,
  HTTP_UNAUTHORIZED: 401,
  HTTP_NOT_FOUND: 404,
  FACEBOOK_FIELDS: 'first_name,last_name,email,id,picture',
  /** Key of the person's attribute that holds the second surname. */
  ATTR_SECOND_LAST_NAME: 'addressField1',

  // Content: where news and banners are shown
  UBICACION_GLOBAL: 'Global',

  /** A dictionary setting with this value counts as not set. */
  USE_DEFAULT: 'use-default',

  // Sort orders of a product list. By default, the server sorts by relevance.
  ORDER_BY_RELEVANCE: '',
  ORDER_BY_PRICE_LOW: '3',
  ORDER_BY_PRICE_HIGH: '4',
  ORDER_BY_NEWEST: '5',

  // What a tap on a home banner opens
  BANNER_ACTION_CATEGORY: '1',
  BANNER_ACTION_SEARCH: '2',
  BANNER_ACTION_NEWS: '3',

  // How the web services classify a user: whether they have just signed in, and which customer numbers they have
  LOGIN_HISTORICO_YES: '1',
  LOGIN_HISTORICO_NO: '0',
  TIPO_USER_NONE: 1,
  TIPO_USER_KZVALE: 3,
  TIPO_USER_CLUB_CARD: 4,
  TIPO_USER_BOTH: 6,
} as const;
