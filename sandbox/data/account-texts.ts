import { appVersion, on } from './app-version.ts';
import { KZSTREET, QUENFORTA } from './catalogue.ts';

/** Error text when a blocked customer logs in. The app compares it with the dictionary to recognise the case. */
export const BLOCKED = 'Tu cuenta está bloqueada';

/** Dictionary entries for sessions, sign-in, account, addresses, the club and the store credit. */
export const accountTexts: Record<string, string> = {
  // switches
  ...on(
    'activo-recordar-usuario',
    'activo-registro-clubkz-card-v2',
    'activo-registro-clubkz-puntos',
    'activo-estado-cuenta-razoz',
    'activo-kzvale',
    'activo-tag-gtm',
    'abono-tarjetaclub-activo',
    'qr-activo',
    'appsflyer-activo',
  ),
  [`activo-registro-clubkz-card-${appVersion}`]: '0',
  'show-logs-error': '0',
  'activo-copy-clipboard-debug': '0',

  // attribution events
  'appsflyer-activo': '1',
  'appsflyer-devkey': 'sandbox',
  [`appsflyer-devkey-${appVersion}`]: 'sandbox',
  'appsflyer-isdebug': '0',
  [`appsflyer-isdebug-${appVersion}`]: '0',
  'appsflyer-ios-appid': '000000000',
  [`appsflyer-ios-appid-${appVersion}`]: '000000000',
  'scripts-load': 'use-default',
  'links-load-app': 'use-default',
  [`script-sdkjs-syndigo-${appVersion}`]: 'use-default',

  // error keys with which the server says that a session has ended
  'key-user-authority': '_ERR_USER_AUTHORITY',
  'key-token-expired-or-terminated': 'CWXBB1011E',
  'key-authorization-header-failed': '_ERR_AUTHORIZATION_HEADER',

  // start, menu, permissions, help
  'app-kz-id-ios': '000000000',
  'app-kz-id-android': 'kz.sandbox.app',
  'url-aviso-de-privacidad': '{origin}/webapp/paginas/privacidad',
  'url-terminos-y-condiciones': '{origin}/webapp/paginas/terminos',
  'url-icono-link-chat-whatsapp': '{origin}/img/iconos/chat.svg',
  [`tel-chat-whatsapp-${QUENFORTA}`]: '5200000000',
  [`tel-chat-whatsapp-${KZSTREET}`]: '5200000000',
  [`mensaje-chat-whatsapp-${QUENFORTA}`]: 'Hola, necesito ayuda con mi compra en quenforta.',
  [`mensaje-chat-whatsapp-${KZSTREET}`]: 'Hola, necesito ayuda con mi compra en kzstreet.',
  [`une-logo-${QUENFORTA}`]: '{origin}/assets/img/logo-quenforta-azul.svg',
  [`une-logo-${KZSTREET}`]: '{origin}/assets/img/kzstreet-logo.svg',
  'instagram-graph-access-token': 'sandbox',
  'instagram-business-id': '17840000000000000',
  'instagram-graph-hashtags': '#kzstreet,#quenforta',
  'instagram-graph-usernames': 'kzstreet.roma,barrio27',

  // sign-in and registration
  'mensaje-usuario-bloqueado': BLOCKED,
  'tallas-seleccionar-hombre-calzado': '22,22.5,23,23.5,24,24.5,25,25.5,26,26.5,27,27.5,28,28.5,29,30',

  // account
  'falballback-url-coupon': '{origin}/img/iconos/cupon.svg',

  // the club
  'imagen-tarjeta-clubkz-puntos': '{origin}/img/tarjetas/club.svg',
  'imagen-tarjeta-clubkz-puntos-kzvale': '{origin}/img/tarjetas/kzvale.svg',
  ...Object.fromEntries(
    ['FAN', 'ELITE', 'VIP'].flatMap((level, index, levels) => [
      [`clubkz-rewards-nivel-${level}-tarjeta-frente`, `{origin}/img/tarjetas/${level.toLowerCase()}.svg`],
      [`clubkz-rewards-nivel-${level}-tarjeta-atras`, `{origin}/img/tarjetas/${level.toLowerCase()}-atras.svg`],
      [`clubkz-rewards-siguiente-nivel-${level}`, levels[index + 1] ?? level],
    ]),
  ),
  'img-icono-telefono': '{origin}/img/iconos/telefono.svg',
  'clubkz-puntos-diffTimeInSeconds': '900',
  'kzcardpuntos-com-actualizar-datos-url': '{origin}/webapp/paginas/club',
  'clubkz-mx-register-session-url': '{origin}/webapp/paginas/club',
  'clubkz-mx-actualizar-datos-url': '{origin}/webapp/paginas/club',
  'tiempo-reenviar-opt-registroClubkzRewards': '30',

  // store card and vouchers
  'ConsecutivoPOS-razoz': '000001',
  'IDPOS-razoz': '01',
  'IDTienda-razoz': '0001',
  'Tipo-razoz': '1',
  'cantidad-maxima-abonar': '20000',
};
