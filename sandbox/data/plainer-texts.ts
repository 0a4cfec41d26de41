/** Simpler wording for some of the app's built-in texts. */
export const plainerTexts: Record<string, string> = {
  // names of the club and the voucher
  clubkz: 'club kz',
  'cliente-club-kz-title': 'club kz',
  kzvale: 'kzvale',
  'kz-vale': 'kzvale',
  'numero-de-tarjeta-clubkz': 'Número de tarjeta club kz',
  'eres-distribuidor-de-kzvales': '¿Eres distribuidor de kzvale?',
  'socio-kz-vale': 'Socio kzvale',
  'tarjeta-kz-club': 'Tarjeta club kz',
  'tarjeta-club-kz': 'Tarjeta club kz',
  'numero-de-cliente-kz-vale-no-encontrado': 'No encontramos ese número de cliente kzvale',
  'abono-club-kz': 'Abono a tu tarjeta',
  'club-kz-profile-title': 'Mis puntos club kz',
  'club-kz-user-data-text': 'Tus datos de club kz',
  'la-operacion-se-hace-por-cuenta': 'Guarda tu folio para cualquier aclaración.',
  'mensaje-error-tarjeta-clubkz': 'No pudimos consultar tu tarjeta. Intenta de nuevo en unos minutos.',

  // something went wrong
  'peticion-timeout': 'Está tardando más de lo normal. Intenta de nuevo en un momento.',
  'favor-de-intentar-de-nuevo-en-unos-momentos': 'Intenta de nuevo en un momento.',
  'fallo-conexion-a-internet': 'No hay conexión a internet',
  'sesion-no-valida-favor-de-iniciar-de-nuevo': 'Tu sesión terminó. Entra de nuevo.',
  'no-fue-posible-obtener-su-posicion-actual': 'No pudimos ver dónde estás',
  'no-fue-posible-cargar-paises-favor-de-actualizar': 'No pudimos cargar los países. Intenta de nuevo.',

  // permissions
  'app-kz-ha-sido-denegada-para-acceder-tu-localizacion': 'No tenemos permiso para ver tu ubicación',
  'app-kz-ha-sido-denegada-para-recibir-notificaciones': 'No tenemos permiso para enviarte notificaciones',
  'app-kz-ha-sido-denegada-para-usar-la-camara': 'No tenemos permiso para usar tu cámara',
  'te-gustaria-ir-a-la-configuracion-de-app-kz-para-permitir-acceso': '¿Quieres darlo en la configuración?',

  // catalogue and favourites
  'mas-nuevo': 'Lo nuevo',
  'no-se-han-encontrado-resultados': 'No encontramos nada',
  'favor-de-hacer-una-nueva-busqueda': 'Intenta con otras palabras.',
  'favor-de-elegir-talla-para-continuar': 'Elige una talla para continuar',
  'no-te-quedo-o-convencio': '¿No te quedó?',
  'add-favoritos': 'Agregando a favoritos',
  'delete-favoritos': 'Quitando de favoritos',
  'no-se-agrego-a-fav': 'No pudimos agregarlo a tus favoritos. Intenta de nuevo.',
  'borrar-producto-wishlist': 'Quitar de favoritos',
  'mensaje-borrar-producto-wishlist': '¿Quieres quitar este producto de tus favoritos?',
  'no-tienes-productos-favoritos': 'Todavía no tienes productos favoritos',
  'no-tienes-noticias-favoritas': 'Todavía no tienes noticias favoritas',
  'los-favoritos-apareceran-aqui': 'Toca el corazón de lo que te guste para guardarlo aquí.',

  // shops
  'buscar-sucursal': 'Busca una ciudad',
  'sucursales-no-encontradas': 'No encontramos tiendas ahí',
  km: 'km',
  'solo-tiendas-con-disponibilidad': 'Solo tiendas que lo tienen',
  'mensaje-error-tiendas-disponibles': 'Ninguna tienda lo tiene por ahora',

  // cart
  'se-ha-añadido-un-producto-a-tu-carrito': 'Ya está en tu carrito',
  'hay-un-pequeño-incoveniente-tu-carrito-esta-vacio': 'Tu carrito está vacío',
  'no-tienes-productos-en-tu-carrito': 'Tu carrito está vacío',
  'tu-carrito-de-compras-aparecera-aqui': 'Lo que agregues aparecerá aquí.',
  'confirmar-eliminar-producto': 'Quitar producto',
  'el-producto-se-va-borrar-del-carrito': '¿Quieres quitarlo de tu carrito?',
  'se-va-eliminar-el-codigo-de-promocion-del-carrito-de-compras-desea-continuar':
    '¿Quieres quitar este código de tu carrito?',
  'error-msj-_ERR_RETRIEVE_PRICE': 'Este producto no se puede comprar por ahora.',
  'error-msj-_API_CANT_RESOLVE_FFMCENTER': 'Ya no hay suficientes piezas de un producto. Revisa tu carrito.',
  'error-msj-ERR_PROMOTION_CODE_INVALID': 'El código no es válido. Revísalo e intenta de nuevo.',
  'error-msj-ERR_PROMOTION_CODE_DUPLICATED': 'Ese código ya está en tu carrito.',
  'los-cupones-de-app-kz-apareceran-aqui': 'Aquí verás los que agregues.',
  'eliminar-cupon-message': '¿Quieres quitarlo de tus cupones?',

  // sign-in and account
  'usuario-registrado-title': 'Cuenta creada',
  'mensaje-exito-usuario-registrado': 'Tu cuenta está lista.',
  'ingresa-el-correo-electronico-registrado': 'Escribe el correo de tu cuenta',
  'mensaje-exito-title-recuperar-contrasena': 'Revisa tu correo',
  'mensaje-exito-recuperar-contrasena': 'Te enviamos una liga para elegir otra contraseña.',
  'mensaje-exito-cambio-contrasena': 'Desde ahora entras con la nueva.',
  'mensaje-exito-editar-informacion-personal': 'Guardamos tus cambios.',
  'si-necesitas-ayuda-no-dudes-en-llamarnos-y-con-gusto-te-asistimos-en-el': '¿Necesitas ayuda? Llámanos al',
  'aprovecha-todos-los-beneficios-que-tiene-crear-una-cuenta-en-clubkz-es-muy-facil':
    'Con tu cuenta compras más rápido y juntas puntos.',
  'error-msj-_ERR_LOGONID_ALREDY_EXIST': 'Ya hay una cuenta con ese correo. Entra con ella o usa otro.',
  'la-longitud-debe-de-ser-al-menos-6-caracteres': 'Escribe al menos 6 caracteres',
  'la-longitud-debe-de-ser-de-10-caracteres': 'Escribe los 10 dígitos',
  'la-longitud-debe-de-ser-de-5-caracteres': 'Escribe los 5 dígitos',
  'la-contrasena-debe-tener-minimo-1-letra-1-numero': 'Usa al menos una letra y un número',
  'el-campo-contiene-caracteres-no-permitidos': 'Hay caracteres que no se pueden usar',
  'correo-electronico-de-facebook-no-detectado': 'Tu cuenta de Facebook no tiene correo',
  'favor-de-agregar-uno': 'Escribe uno para tu cuenta.',
  'se-va-cerrar-sesion-desea-continuar': '¿Quieres cerrar tu sesión?',
  'mensaje-eliminar-direccion': '¿Quieres eliminar esta dirección?',
  'las-notificaciones-de-app-kz-apareceran-aqui': 'Aquí verás ofertas y avisos de tus pedidos.',
  'el-registro-de-la-huella-digital-para-iniciar-sera-eliminado-deseas-continuar':
    '¿Quieres dejar de entrar con tu huella?',
  'el-registro-del-reconocimiento-facial-para-iniciar-sera-eliminado-deseas-continuar':
    '¿Quieres dejar de entrar con tu cara?',
  'el-registro-del-face-id-para-iniciar-sera-eliminado-deseas-continuar': '¿Quieres dejar de entrar con Face ID?',
  'el-registro-del-touch-id-para-iniciar-sera-eliminado-deseas-continuar': '¿Quieres dejar de entrar con Touch ID?',

  // payment
  'no-fue-posible-realizar-la-compra-favor-de-intentar-de-nuevo': 'No pudimos completar tu compra. Intenta de nuevo.',
  'error-msj-ERR_INTERNAL_SERVER_ERROR': 'No pudimos completar tu compra. Intenta de nuevo.',
  'error-msj-_ERR_INVALID_ADDR': 'Revisa la dirección de entrega.',
  'no-fue-posible-enviar-mensaje-favor-de-intentar-de-nuevo':
    'No pudimos enviar el código. Revisa el número de tu tarjeta.',
  'si-no-recibiste-el-codigo': '¿No te llegó el código?',
  'deberas-considerar-un-tiempo': 'Puede tardar hasta 3 minutos.',
  'reenviar-mensaje': 'Enviar otro código',
  'mensaje-enviando-clubkz': 'Te enviamos otro código. Puede tardar hasta 3 minutos.',
  'he-leido-consentido-el': 'Leí y acepto el',
  'volver-home': 'Volver al inicio',
  'pago-ventanilla-bancomer': 'Pago en ventanilla BBVA',
  'si-tienes-dudas-aclaracines-o-algun-comentario-marcar-gratias-al': '¿Dudas? Llámanos gratis al',
  'no-tarjetas-registradas': 'Todavía no tienes tarjetas guardadas',
  'la-tarjeta-bancaria-a-ingresar-debera': 'La tarjeta debe estar a tu nombre.',
  'numeracion-tarjeta': 'Número de tarjeta',
  tarjetahabiente: 'Titular',

  // orders
  'historial-de-pedidos': 'Historial de pedidos',
  'no-de-orden': 'Pedido',
  'detalles-de-la-orden': 'Detalles del pedido',
  'resumen-orden': 'Resumen de tu pedido',
  'historial-producto-page': 'Producto',
  'no-se-ha-encontrado-ningun-pedido': 'No encontramos pedidos',
  'no-se-han-encontrado-vales-activos': 'No tienes vales activos',
};
