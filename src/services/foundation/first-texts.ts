/**
 * The part of the built-in texts that is in the first load: for the pages that don't wait for the default dictionary, and
 * for what can go wrong there.
 */
export const FirstTexts: Readonly<Record<string, string>> = {
  // Errors, questions and what answers them
  'ha-ocurrido-algo-inesperado': 'Ha ocurrido algo inesperado',
  'favor-de-intentar-de-nuevo-en-unos-momentos': 'Favor de intentar de nuevo en unos momentos',
  'peticion-timeout': 'La petición ha durado más tiempo de lo esperado, favor de intentar de nuevo en unos momentos',
  'fallo-conexion-a-internet': 'Falló la conexión a internet',
  'sesion-no-valida-favor-de-iniciar-de-nuevo': 'Sesión no válida, favor de iniciar de nuevo',
  'la-sesion-de-invitado-ha-expirado': 'Tu sesión de invitado terminó. Estamos abriendo una nueva.',
  aceptar: 'Aceptar',
  cancelar: 'Cancelar',
  masculino: 'Masculino',
  femenino: 'Femenino',

  // Welcome, permissions, choice of the chain, required update
  'bienvenido-app-kz': 'Bienvenido a la app kz',
  'con-app-kz-podras-ver-las-novedades-y-ofertas-de-tus-marcas-favoritas-para-estar-siempre-listo':
    'Con la app kz podrás ver las novedades y ofertas de tus marcas favoritas, para estar siempre listo',
  'app-kz-title-activar-gps': 'Encuentra tu tienda más cercana',
  'app-kz-descripcion-gps': 'Activa tu localización y te mostramos las tiendas y ofertas que tienes cerca',
  'activar-localizacion': 'Activar localización',
  'app-kz-title-activar-notificaciones': 'Entérate antes que nadie',
  'app-kz-descripcion-notificaciones': 'Activa las notificaciones y te avisamos de ofertas, lanzamientos y tus pedidos',
  'activar-notificaciones': 'Activar notificaciones',
  'app-kz-ha-sido-denegada-para-acceder-tu-localizacion': 'App kz ha sido denegada para acceder a tu localización',
  'app-kz-ha-sido-denegada-para-recibir-notificaciones': 'App kz ha sido denegada para recibir notificaciones',
  'te-gustaria-ir-a-la-configuracion-de-app-kz-para-permitir-acceso':
    '¿Te gustaría ir a configuración de kz para permitir acceso?',
  'permiso-no-solicitado': 'Todavía no se ha pedido el permiso de ubicación',
  'permiso-denegado': 'El permiso de ubicación está desactivado',
  'permiso-denegado-es-necesario-activacion-del-usuario': 'Activa el permiso de ubicación en la configuración',
  'mensaje-alerta-permisos-ubicacion-background':
    'Comparte tu ubicación para ver las tiendas cercanas y avisarte de sus ofertas.',
  'mensaje-alerta-permisos-ubicacion-background-always':
    'Para avisarte cuando estés cerca de una tienda, elige "Permitir todo el tiempo".',
  'mensaje-alerta-permisos-ubicacion-background-ios':
    'Si nos das tu ubicación mientras usas la app, ves en qué tienda estás. Si la das siempre, también te avisamos de ofertas cerca de ti.',
  'ir-activar': 'Activar',
  'ir-activar-always': 'Permitir siempre',
  'ir-configuraciones': 'Ir a configuración',
  'que-tienda-quieres-ver': '¿Qué tienda quieres ver?',
  'selecciona-quenforta-o-kzstreet': 'Elige quenforta o kzstreet',
  'actualiza-tu-aplicacion': 'Actualiza tu aplicación',
  'descarga-la-ultima-version': 'Descarga la última versión para seguir comprando.',
  'ir-a-la-appstore': 'Ir a la App Store',
  'ir-a-la-playstore': 'Ir a Google Play',

  // Settings
  /** If "1", alerts about a failed guest session show the technical error. */
  'show-logs-error': '1',
  'key-sesion-no-valida': 'CWXBB1010E',
  'key-sesion-terminated': 'CWXBB1012E',
  'key-cookie-no-valida': '_ERR_INVALID_COOKIE',
};
