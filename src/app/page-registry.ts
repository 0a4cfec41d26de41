import type { PageEntry } from '@services/foundation/navigation';
import { loadDefaultDictionary } from '@services/foundation/missing-translation';
import { pagesLook } from '@services/foundation/pages-look';
import { BienvenidaPage } from '../pages/bienvenida/bienvenida.page';
import { TiendaPrincipalV4Page } from '../pages/tienda-principal-v4/tienda-principal-v4.page';

const SAMPLE_CARD = '5123450000000008';
/** What the last step of the earlier way to pay shows: it never paid anything. */
const sampleReceipt = {
  tarjeta: SAMPLE_CARD,
  comprobante: { folio: 'XXXXXXXXXXX', fecha: '2020-01-15T15:07:00', cantidad: 1200 },
  estadoCuenta: { TarjetaHabiente: 'Laura Mendoza' },
};

const pages = {
  // Shell
  BienvenidaPage: { segment: 'bienvenida', load: async () => BienvenidaPage, first: true },
  MensajeExitoPage: {
    segment: 'mensaje-exito',
    load: () => import('../pages/mensaje-exito/mensaje-exito.page').then((m) => m.MensajeExitoPage),
    dependent: true,
  },
  ModalBackdropPage: {
    segment: 'modal-backdrop',
    load: () => import('../pages/modal-backdrop/modal-backdrop.page').then((m) => m.ModalBackdropPage),
    first: true,
  },
  PdfViewModalPage: {
    segment: 'pdf-view-modal',
    load: () => import('../pages/pdf-view-modal/pdf-view-modal.page').then((m) => m.PdfViewModalPage),
  },
  TabsKzV4Page: {
    segment: 'tabs-kz-v4',
    load: async () => {
      // The styles of the other pages, which the user will soon open
      setTimeout(() => void pagesLook().catch(() => undefined), 2000);
      const [{ TabsKzV4Page }] = await Promise.all([
        import('../pages/tabs-kz-v4/tabs-kz-v4.page'),
        // The menu around the store. The root component's `@defer` would try only once to load it.
        import('./store-frame.component'),
        loadDefaultDictionary(),
      ]);
      return TabsKzV4Page;
    },
    first: true,
  },
  TerminosCondicionesPage: {
    segment: 'terminos-condiciones',
    load: () =>
      import('../pages/terminos-condiciones/terminos-condiciones.page').then((m) => m.TerminosCondicionesPage),
  },
  // Home, stores and in-store mode
  CambioTiendaV4Page: {
    segment: 'cambio-tienda-v4',
    load: () => import('../pages/cambio-tienda-v4/cambio-tienda-v4.page').then((m) => m.CambioTiendaV4Page),
    first: true,
  },
  DisponibilidadTiendasPage: {
    segment: 'disponibilidad-tiendas',
    load: () =>
      import('../pages/disponibilidad-tiendas/disponibilidad-tiendas.page').then((m) => m.DisponibilidadTiendasPage),
    dependent: true,
  },
  DisponibiliddEnOtrasTiendasFisicasPage: {
    segment: 'disponibilidd-en-otras-tiendas-fisicas',
    load: () =>
      import('../pages/disponibilidd-en-otras-tiendas-fisicas/disponibilidd-en-otras-tiendas-fisicas.page').then(
        (m) => m.DisponibiliddEnOtrasTiendasFisicasPage,
      ),
    dependent: true,
  },
  LejosDeTiendaFisicaPage: {
    segment: 'lejos-de-tienda-fisica',
    load: () =>
      import('../pages/lejos-de-tienda-fisica/lejos-de-tienda-fisica.page').then((m) => m.LejosDeTiendaFisicaPage),
    dependent: true,
  },
  ModalModoTiendaPage: {
    segment: 'modal-modo-tienda',
    load: () => import('../pages/modal-modo-tienda/modal-modo-tienda.page').then((m) => m.ModalModoTiendaPage),
  },
  ModoTiendaPage: {
    segment: 'modo-tienda',
    load: () => import('../pages/modal-modo-tienda/modal-modo-tienda.page').then((m) => m.ModalModoTiendaPage),
  },
  QrPage: {
    segment: 'qr',
    load: () => import('../pages/modal-modo-tienda/modal-modo-tienda.page').then((m) => m.ModalModoTiendaPage),
  },
  SucursalesPage: {
    segment: 'sucursales',
    load: () => import('../pages/sucursales/sucursales.page').then((m) => m.SucursalesPage),
  },
  TiendaPrincipalV4Page: { segment: 'tienda-principal-v4', load: async () => TiendaPrincipalV4Page, first: true },
  TiendaV4Page: {
    segment: 'tienda-v4',
    load: () => import('../pages/tienda-v4/tienda-v4.page').then((m) => m.TiendaV4Page),
    first: true,
  },
  // Catalogue
  CategoriasV4Page: {
    segment: 'categorias-v4',
    load: () => import('../pages/categorias-v4/categorias-v4.page').then((m) => m.CategoriasV4Page),
  },
  DetalleProductoV4Page: {
    segment: 'detalle-producto-v4',
    load: () => import('../pages/detalle-producto-v4/detalle-producto-v4.page').then((m) => m.DetalleProductoV4Page),
  },
  FavoritosPage: {
    segment: 'favoritos',
    load: () => import('../pages/favoritos/favoritos.page').then((m) => m.FavoritosPage),
    signedIn: true,
  },
  FiltrosPage: {
    segment: 'filtros',
    load: () => import('../pages/filtros/filtros.page').then((m) => m.FiltrosPage),
    dependent: true,
  },
  ModalLinksCaracteristicasProductoPage: {
    segment: 'modal-links-caracteristicas-producto',
    load: () =>
      import('../pages/modal-links-caracteristicas-producto/modal-links-caracteristicas-producto.page').then(
        (m) => m.ModalLinksCaracteristicasProductoPage,
      ),
    dependent: true,
  },
  ModalNotificarmeDisponibilidadPage: {
    segment: 'modal-notificarme-disponibilidad',
    load: () =>
      import('../pages/modal-notificarme-disponibilidad/modal-notificarme-disponibilidad.page').then(
        (m) => m.ModalNotificarmeDisponibilidadPage,
      ),
  },
  ProductosV4Page: {
    segment: 'productos-v4',
    load: () => import('../pages/productos-v4/productos-v4.page').then((m) => m.ProductosV4Page),
  },
  // Cart
  CarritoV4Page: {
    segment: 'carrito-v4',
    load: () => import('../pages/carrito-v4/carrito-v4.page').then((m) => m.CarritoV4Page),
    dependent: true,
  },
  ContinuarCompraV4Page: {
    segment: 'continuar-compra-v4',
    load: () => import('../pages/continuar-compra-v4/continuar-compra-v4.page').then((m) => m.ContinuarCompraV4Page),
    dependent: true,
  },
  EditarProductoPage: {
    segment: 'editar-producto',
    load: () => import('../pages/editar-producto/editar-producto.page').then((m) => m.EditarProductoPage),
    dependent: true,
  },
  PromotionCodesPage: {
    segment: 'promotion-codes',
    load: () => import('../pages/promotion-codes/promotion-codes.page').then((m) => m.PromotionCodesPage),
    signedIn: true,
  },
  // Sign-in and registration
  ActivaTouchIdPage: {
    segment: 'activa-touch-id',
    load: () => import('../pages/activa-touch-id/activa-touch-id.page').then((m) => m.ActivaTouchIdPage),
    signedIn: true,
  },
  CambiarContrasenaPage: {
    segment: 'cambiar-contrasena',
    load: () => import('../pages/cambiar-contrasena/cambiar-contrasena.page').then((m) => m.CambiarContrasenaPage),
    signedIn: true,
  },
  ConfirmarNuevaContrasenaPage: {
    segment: 'confirmar-nueva-contrasena',
    load: () =>
      import('../pages/confirmar-nueva-contrasena/confirmar-nueva-contrasena.page').then(
        (m) => m.ConfirmarNuevaContrasenaPage,
      ),
    dependent: true,
  },
  RecuperarContrasenaPage: {
    segment: 'recuperar-contrasena',
    load: () =>
      import('../pages/recuperar-contrasena/recuperar-contrasena.page').then((m) => m.RecuperarContrasenaPage),
  },
  TabsInicioRegistroPage: {
    segment: 'tabs-inicio-registro',
    load: () => import('../pages/tabs-inicio-registro/tabs-inicio-registro.page').then((m) => m.TabsInicioRegistroPage),
    ownStack: true,
  },
  UsuarioRegistroPage: {
    segment: 'usuario-registro',
    load: () => import('../pages/usuario-registro/usuario-registro.page').then((m) => m.UsuarioRegistroPage),
  },
  // Shipping
  DatosEnvioMiembroV4Page: {
    segment: 'datos-envio-miembro-v4',
    load: () =>
      import('../pages/datos-envio-miembro-v4/datos-envio-miembro-v4.page').then((m) => m.DatosEnvioMiembroV4Page),
  },
  DatosEnvioV4Page: {
    segment: 'datos-envio-v4',
    load: () => import('../pages/datos-envio-v4/datos-envio-v4.page').then((m) => m.DatosEnvioV4Page),
  },
  // Payment and order
  ConfirmacionCompraV4Page: {
    segment: 'confirmacion-compra-v4',
    load: () =>
      import('../pages/confirmacion-compra-v4/confirmacion-compra-v4.page').then((m) => m.ConfirmacionCompraV4Page),
    dependent: true,
  },
  FormaPagoV4_1Page: {
    segment: 'forma-pago-v4-1',
    load: () => import('../pages/forma-pago-v4-1/forma-pago-v4-1.page').then((m) => m.FormaPagoV4_1Page),
    dependent: true,
  },
  ResumenV4Page: {
    segment: 'resumen-v4',
    load: () => import('../pages/resumen-v4/resumen-v4.page').then((m) => m.ResumenV4Page),
    dependent: true,
  },
  // Account and addresses
  DireccionEnvioFormPage: {
    segment: 'direccion-envio-form',
    load: () => import('../pages/direccion-envio-form/direccion-envio-form.page').then((m) => m.DireccionEnvioFormPage),
    signedIn: true,
  },
  DireccionesPage: {
    segment: 'direcciones',
    load: () => import('../pages/mis-direcciones-v4/mis-direcciones-v4.page').then((m) => m.MisDireccionesV4Page),
    signedIn: true,
  },
  EditarInformacionPersonalPage: {
    segment: 'editar-informacion-personal',
    load: () =>
      import('../pages/editar-informacion-personal/editar-informacion-personal.page').then(
        (m) => m.EditarInformacionPersonalPage,
      ),
    signedIn: true,
  },
  MenuConfiguracionPage: {
    segment: 'menu-configuracion',
    load: () => import('../pages/menu-configuracion/menu-configuracion.page').then((m) => m.MenuConfiguracionPage),
  },
  MiCuentaPage: {
    segment: 'mi-cuenta',
    load: () => import('../pages/mi-cuenta/mi-cuenta.page').then((m) => m.MiCuentaPage),
    signedIn: true,
  },
  MisDireccionesV4Page: {
    segment: 'mis-direcciones-v4',
    load: () => import('../pages/mis-direcciones-v4/mis-direcciones-v4.page').then((m) => m.MisDireccionesV4Page),
    signedIn: true,
  },
  ModalActualizarAppPage: {
    segment: 'modal-actualizar-app',
    load: () => import('../pages/modal-actualizar-app/modal-actualizar-app.page').then((m) => m.ModalActualizarAppPage),
    first: true,
  },
  // Orders and returns
  DevolucionProductosDetallesPage: {
    segment: 'devolucion-productos-detalles',
    load: () =>
      import('../pages/devolucion-productos-detalles/devolucion-productos-detalles.page').then(
        (m) => m.DevolucionProductosDetallesPage,
      ),
    signedIn: true,
    dependent: true,
  },
  DevolucionProductosPage: {
    segment: 'devolucion-productos',
    load: () =>
      import('../pages/devolucion-productos/devolucion-productos.page').then((m) => m.DevolucionProductosPage),
    signedIn: true,
    dependent: true,
  },
  HistorialProductoPage: {
    segment: 'historial-producto',
    load: () => import('../pages/historial-producto/historial-producto.page').then((m) => m.HistorialProductoPage),
    signedIn: true,
    dependent: true,
  },
  MensajeConfirmacionDevolucionPage: {
    segment: 'mensaje-confirmacion-devolucion',
    load: () =>
      import('../pages/mensaje-confirmacion-devolucion/mensaje-confirmacion-devolucion.page').then(
        (m) => m.MensajeConfirmacionDevolucionPage,
      ),
    dependent: true,
  },
  OrdenPage: {
    segment: 'orden',
    load: () => import('../pages/orden/orden.page').then((m) => m.OrdenPage),
    signedIn: true,
    dependent: true,
  },
  OrdersPage: {
    segment: 'orders',
    load: () => import('../pages/orders/orders.page').then((m) => m.OrdersPage),
    signedIn: true,
  },
  // Loyalty club
  AgregarTarjetaClubKzPage: {
    segment: 'agregar-tarjeta-club-kz',
    load: () =>
      import('../pages/agregar-tarjeta-club-kz/agregar-tarjeta-club-kz.page').then((m) => m.AgregarTarjetaClubKzPage),
    signedIn: true,
  },
  DatosClubkzPuntosPage: {
    segment: 'datos-clubkz-puntos',
    load: () => import('../pages/datos-clubkz-puntos/datos-clubkz-puntos.page').then((m) => m.DatosClubkzPuntosPage),
    signedIn: true,
  },
  DatosClubkzRewardsPage: {
    segment: 'datos-clubkz-rewards',
    load: () => import('../pages/datos-clubkz-rewards/datos-clubkz-rewards.page').then((m) => m.DatosClubkzRewardsPage),
    signedIn: true,
  },
  EstadoCuentaClubkzRewardsPage: {
    segment: 'estado-cuenta-clubkz-rewards',
    load: () =>
      import('../pages/estado-cuenta-clubkz-rewards/estado-cuenta-clubkz-rewards.page').then(
        (m) => m.EstadoCuentaClubkzRewardsPage,
      ),
    signedIn: true,
  },
  FormularioRegistroClubkzRewardsPage: {
    segment: 'formulario-registro-clubkz-rewards',
    load: () =>
      import('../pages/formulario-registro-clubkz-rewards/formulario-registro-clubkz-rewards.page').then(
        (m) => m.FormularioRegistroClubkzRewardsPage,
      ),
    ownStack: true,
    signedIn: true,
  },
  ModalMensajeClubkzPuntosPage: {
    segment: 'modal-mensaje-clubkz-puntos',
    load: () =>
      import('../pages/modal-mensaje-clubkz-puntos/modal-mensaje-clubkz-puntos.page').then(
        (m) => m.ModalMensajeClubkzPuntosPage,
      ),
    dialog: true,
    dependent: true,
  },
  ModalTarjetaClukzIdRewardsPage: {
    segment: 'modal-tarjeta-clukz-id-rewards',
    load: () =>
      import('../pages/modal-tarjeta-clukz-id-rewards/modal-tarjeta-clukz-id-rewards.page').then(
        (m) => m.ModalTarjetaClukzIdRewardsPage,
      ),
    signedIn: true,
  },
  PageModalOneTimePasswordPage: {
    segment: 'page-modal-one-time-password',
    load: () =>
      import('../pages/page-modal-one-time-password/page-modal-one-time-password.page').then(
        (m) => m.PageModalOneTimePasswordPage,
      ),
    dependent: true,
  },
  // Store credit
  ClienteClubKzPage: {
    segment: 'cliente-club-kz',
    load: () => import('../pages/estado-cuenta-v4/estado-cuenta-v4.page').then((m) => m.EstadoCuentaV4Page),
    params: { legacy: true, readOnly: true },
    signedIn: true,
  },
  ClienteClubKz_2Page: {
    segment: 'cliente-club-kz-2',
    load: () => import('../pages/cliente-club-kz-2/cliente-club-kz-2.page').then((m) => m.ClienteClubKz_2Page),
  },
  ClienteClubKz_3Page: {
    segment: 'cliente-club-kz-3',
    load: () =>
      import('../pages/pagar-tarjeta-no-tarjeta-v4/pagar-tarjeta-no-tarjeta-v4.page').then(
        (m) => m.PagarTarjetaNoTarjetaV4Page,
      ),
    params: { next: 'ClienteClubKz_4Page' },
  },
  ClienteClubKz_4Page: {
    segment: 'cliente-club-kz-4',
    load: () =>
      import('../pages/pagar-tarjeta-selec-tarjeta-v4/pagar-tarjeta-selec-tarjeta-v4.page').then(
        (m) => m.PagarTarjetaSelecTarjetaV4Page,
      ),
    params: { next: 'ClienteClubKz_5Page' },
  },
  ClienteClubKz_5Page: {
    segment: 'cliente-club-kz-5',
    load: () => import('../pages/cliente-club-kz-5/cliente-club-kz-5.page').then((m) => m.ClienteClubKz_5Page),
    params: { next: 'ClienteClubKz_6Page' },
  },
  ClienteClubKz_6Page: {
    segment: 'cliente-club-kz-6',
    load: () => import('../pages/cliente-club-kz-5/cliente-club-kz-5.page').then((m) => m.ClienteClubKz_5Page),
    params: { next: 'ClienteClubKz_7Page', saved: SAMPLE_CARD },
  },
  ClienteClubKz_7Page: {
    segment: 'cliente-club-kz-7',
    load: () =>
      import('../pages/pagar-tarjeta-pago-exitoso-v4/pagar-tarjeta-pago-exitoso-v4.page').then(
        (m) => m.PagarTarjetaPagoExitosoV4Page,
      ),
    params: sampleReceipt,
  },
  ClubKzSummaryPage: {
    segment: 'club-kz-summary',
    load: () => import('../pages/club-kz-summary/club-kz-summary.page').then((m) => m.ClubKzSummaryPage),
  },
  EstadoCuentaV4Page: {
    segment: 'estado-cuenta-v4',
    load: () => import('../pages/estado-cuenta-v4/estado-cuenta-v4.page').then((m) => m.EstadoCuentaV4Page),
    signedIn: true,
  },
  KzValeActivosPage: {
    segment: 'kz-vale-activos',
    load: () => import('../pages/kz-vale-activos/kz-vale-activos.page').then((m) => m.KzValeActivosPage),
    signedIn: true,
    dependent: true,
  },
  KzValeDetallesPage: {
    segment: 'kz-vale-detalles',
    load: () => import('../pages/kz-vale-detalles/kz-vale-detalles.page').then((m) => m.KzValeDetallesPage),
    signedIn: true,
    dependent: true,
  },
  KzValeEstadoDeCuentaPage: {
    segment: 'kz-vale-estado-de-cuenta',
    load: () =>
      import('../pages/kz-vale-estado-de-cuenta/kz-vale-estado-de-cuenta.page').then((m) => m.KzValeEstadoDeCuentaPage),
    signedIn: true,
  },
  PagarTarjetaAgregarTarjetaV4Page: {
    segment: 'pagar-tarjeta-agregar-tarjeta-v4',
    load: () =>
      import('../pages/pagar-tarjeta-agregar-tarjeta-v4/pagar-tarjeta-agregar-tarjeta-v4.page').then(
        (m) => m.PagarTarjetaAgregarTarjetaV4Page,
      ),
    dependent: true,
  },
  PagarTarjetaNoTarjetaV4Page: {
    segment: 'pagar-tarjeta-no-tarjeta-v4',
    load: () =>
      import('../pages/pagar-tarjeta-no-tarjeta-v4/pagar-tarjeta-no-tarjeta-v4.page').then(
        (m) => m.PagarTarjetaNoTarjetaV4Page,
      ),
  },
  PagarTarjetaPagarV4Page: {
    segment: 'pagar-tarjeta-pagar-v4',
    load: () =>
      import('../pages/pagar-tarjeta-pagar-v4/pagar-tarjeta-pagar-v4.page').then((m) => m.PagarTarjetaPagarV4Page),
  },
  PagarTarjetaPagoExitosoV4Page: {
    segment: 'pagar-tarjeta-pago-exitoso-v4',
    load: () =>
      import('../pages/pagar-tarjeta-pago-exitoso-v4/pagar-tarjeta-pago-exitoso-v4.page').then(
        (m) => m.PagarTarjetaPagoExitosoV4Page,
      ),
    dependent: true,
  },
  PagarTarjetaSelecTarjetaV4Page: {
    segment: 'pagar-tarjeta-selec-tarjeta-v4',
    load: () =>
      import('../pages/pagar-tarjeta-selec-tarjeta-v4/pagar-tarjeta-selec-tarjeta-v4.page').then(
        (m) => m.PagarTarjetaSelecTarjetaV4Page,
      ),
  },
  PagarTarjetaV4Page: {
    segment: 'pagar-tarjeta-v4',
    load: () => import('../pages/pagar-tarjeta-v4/pagar-tarjeta-v4.page').then((m) => m.PagarTarjetaV4Page),
    dependent: true,
  },
  // Content and notifications
  InstagramPage: {
    segment: 'instagram',
    load: () => import('../pages/instagram/instagram.page').then((m) => m.InstagramPage),
  },
  NoticiaV4Page: {
    segment: 'noticia-v4',
    load: () => import('../pages/noticia-v4/noticia-v4.page').then((m) => m.NoticiaV4Page),
  },
  NoticiasV4Page: {
    segment: 'noticias-v4',
    load: () => import('../pages/noticias-v4/noticias-v4.page').then((m) => m.NoticiasV4Page),
  },
  NotificacionesPage: {
    segment: 'notificaciones',
    load: () => import('../pages/notificaciones/notificaciones.page').then((m) => m.NotificacionesPage),
  },
  // Earlier payment page
  FormaPagoV4Page: {
    segment: 'forma-pago-v4',
    load: () => import('../pages/forma-pago-v4/forma-pago-v4.page').then((m) => m.FormaPagoV4Page),
  },
} satisfies Record<string, PageEntry>;

/** Every page of the app by its name. */
export const pageRegistry: Readonly<Record<keyof typeof pages, PageEntry>> = pages;
