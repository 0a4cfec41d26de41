import type { Type } from '@angular/core';
import type { PageEntry } from '@services/foundation/navigation';
import { BienvenidaPage } from '../pages/bienvenida/bienvenida.page';
import { TiendaPrincipalV4Page } from '../pages/tienda-principal-v4/tienda-principal-v4.page';
import { pagesLook } from './pages-look';

/** Pages about a person's own account: whoever isn't signed in is asked to first. */
const signedIn = new Set([
  'ClienteClubKzPage',
  'ActivaTouchIdPage',
  'AgregarTarjetaClubKzPage',
  'CambiarContrasenaPage',
  'DatosClubkzPuntosPage',
  'DatosClubkzRewardsPage',
  'DevolucionProductosDetallesPage',
  'DevolucionProductosPage',
  'DireccionEnvioFormPage',
  'DireccionesPage',
  'EditarInformacionPersonalPage',
  'EstadoCuentaClubkzRewardsPage',
  'EstadoCuentaV4Page',
  'FavoritosPage',
  'FormularioRegistroClubkzRewardsPage',
  'HistorialProductoPage',
  'KzValeActivosPage',
  'KzValeDetallesPage',
  'KzValeEstadoDeCuentaPage',
  'MiCuentaPage',
  'MisDireccionesV4Page',
  'ModalTarjetaClukzIdRewardsPage',
  'OrdenPage',
  'OrdersPage',
  'PromotionCodesPage',
]);

/** Pages that live from what their opener tells them: their addresses lead to the store. */
const dependent = new Set([
  'CarritoV4Page',
  'ConfirmacionCompraV4Page',
  'ConfirmarNuevaContrasenaPage',
  'ContinuarCompraV4Page',
  'DevolucionProductosDetallesPage',
  'DevolucionProductosPage',
  'DisponibilidadTiendasPage',
  'DisponibiliddEnOtrasTiendasFisicasPage',
  'EditarProductoPage',
  'FiltrosPage',
  'FormaPagoV4_1Page',
  'HistorialProductoPage',
  'KzValeActivosPage',
  'KzValeDetallesPage',
  'LejosDeTiendaFisicaPage',
  'MensajeConfirmacionDevolucionPage',
  'MensajeExitoPage',
  'ModalMensajeClubkzPuntosPage',
  'OrdenPage',
  'PagarTarjetaAgregarTarjetaV4Page',
  'PagarTarjetaPagoExitosoV4Page',
  'PagarTarjetaV4Page',
  'PageModalOneTimePasswordPage',
  'ResumenV4Page',
]);

/** What stands before, and is, the store's home: it doesn't wait for the look of the pages behind it. */
const first = new Set([
  'BienvenidaPage',
  'CambioTiendaV4Page',
  'ModalActualizarAppPage',
  'ModalBackdropPage',
  'TabsKzV4Page',
  'TiendaPrincipalV4Page',
  'TiendaV4Page',
]);

/** A page with its address segment. */
function page(name: string, segment: string, load: () => Promise<Type<unknown>>): PageEntry {
  return {
    name,
    segment,
    signedIn: signedIn.has(name),
    dependent: dependent.has(name),
    load: first.has(name) ? load : async () => (await Promise.all([load(), pagesLook()]))[0],
  };
}

/** Older addresses of the in-store mode still lead to it. */
const modoTienda = () => import('../pages/modal-modo-tienda/modal-modo-tienda.page').then((m) => m.ModalModoTiendaPage);

/** The address book has an older address as well. */
const direcciones = () =>
  import('../pages/mis-direcciones-v4/mis-direcciones-v4.page').then((m) => m.MisDireccionesV4Page);

/** What the last step of the earlier way to pay shows: it never paid anything. */
const sampleReceipt = {
  comprobante: { folio: 'XXXXXXXXXXX', fecha: '2020-01-15T15:07:00', cantidad: 1200 },
  estadoCuenta: { TarjetaHabiente: 'Laura Mendoza' },
};

const entries: PageEntry[] = [
  // Shell
  page('BienvenidaPage', 'bienvenida', async () => BienvenidaPage),
  page('MensajeExitoPage', 'mensaje-exito', () =>
    import('../pages/mensaje-exito/mensaje-exito.page').then((m) => m.MensajeExitoPage),
  ),
  page('ModalBackdropPage', 'modal-backdrop', () =>
    import('../pages/modal-backdrop/modal-backdrop.page').then((m) => m.ModalBackdropPage),
  ),
  page('PdfViewModalPage', 'pdf-view-modal', () =>
    import('../pages/pdf-view-modal/pdf-view-modal.page').then((m) => m.PdfViewModalPage),
  ),
  page('TabsKzV4Page', 'tabs-kz-v4', async () => {
    // Who enters a store soon opens what lies behind its home
    setTimeout(() => void pagesLook().catch(() => undefined), 2000);
    const [{ TabsKzV4Page }] = await Promise.all([
      import('../pages/tabs-kz-v4/tabs-kz-v4.page'),
      // The root component, which puts it around the store, would try only once to load it
      import('./store-frame.component'),
    ]);
    return TabsKzV4Page;
  }),
  page('TerminosCondicionesPage', 'terminos-condiciones', () =>
    import('../pages/terminos-condiciones/terminos-condiciones.page').then((m) => m.TerminosCondicionesPage),
  ),
  // Home, stores and in-store mode
  page('CambioTiendaV4Page', 'cambio-tienda-v4', () =>
    import('../pages/cambio-tienda-v4/cambio-tienda-v4.page').then((m) => m.CambioTiendaV4Page),
  ),
  page('DisponibilidadTiendasPage', 'disponibilidad-tiendas', () =>
    import('../pages/disponibilidad-tiendas/disponibilidad-tiendas.page').then((m) => m.DisponibilidadTiendasPage),
  ),
  page('DisponibiliddEnOtrasTiendasFisicasPage', 'disponibilidd-en-otras-tiendas-fisicas', () =>
    import('../pages/disponibilidd-en-otras-tiendas-fisicas/disponibilidd-en-otras-tiendas-fisicas.page').then(
      (m) => m.DisponibiliddEnOtrasTiendasFisicasPage,
    ),
  ),
  page('LejosDeTiendaFisicaPage', 'lejos-de-tienda-fisica', () =>
    import('../pages/lejos-de-tienda-fisica/lejos-de-tienda-fisica.page').then((m) => m.LejosDeTiendaFisicaPage),
  ),
  page('ModalModoTiendaPage', 'modal-modo-tienda', modoTienda),
  page('ModoTiendaPage', 'modo-tienda', modoTienda),
  page('QrPage', 'qr', modoTienda),
  page('SucursalesPage', 'sucursales', () =>
    import('../pages/sucursales/sucursales.page').then((m) => m.SucursalesPage),
  ),
  page('TiendaPrincipalV4Page', 'tienda-principal-v4', async () => TiendaPrincipalV4Page),
  page('TiendaV4Page', 'tienda-v4', () => import('../pages/tienda-v4/tienda-v4.page').then((m) => m.TiendaV4Page)),
  // Catalogue
  page('CategoriasV4Page', 'categorias-v4', () =>
    import('../pages/categorias-v4/categorias-v4.page').then((m) => m.CategoriasV4Page),
  ),
  page('DetalleProductoV4Page', 'detalle-producto-v4', () =>
    import('../pages/detalle-producto-v4/detalle-producto-v4.page').then((m) => m.DetalleProductoV4Page),
  ),
  page('FavoritosPage', 'favoritos', () => import('../pages/favoritos/favoritos.page').then((m) => m.FavoritosPage)),
  page('FiltrosPage', 'filtros', () => import('../pages/filtros/filtros.page').then((m) => m.FiltrosPage)),
  page('ModalLinksCaracteristicasProductoPage', 'modal-links-caracteristicas-producto', () =>
    import('../pages/modal-links-caracteristicas-producto/modal-links-caracteristicas-producto.page').then(
      (m) => m.ModalLinksCaracteristicasProductoPage,
    ),
  ),
  page('ModalNotificarmeDisponibilidadPage', 'modal-notificarme-disponibilidad', () =>
    import('../pages/modal-notificarme-disponibilidad/modal-notificarme-disponibilidad.page').then(
      (m) => m.ModalNotificarmeDisponibilidadPage,
    ),
  ),
  page('ProductosV4Page', 'productos-v4', () =>
    import('../pages/productos-v4/productos-v4.page').then((m) => m.ProductosV4Page),
  ),
  // Cart
  page('CarritoV4Page', 'carrito-v4', () => import('../pages/carrito-v4/carrito-v4.page').then((m) => m.CarritoV4Page)),
  page('ContinuarCompraV4Page', 'continuar-compra-v4', () =>
    import('../pages/continuar-compra-v4/continuar-compra-v4.page').then((m) => m.ContinuarCompraV4Page),
  ),
  page('EditarProductoPage', 'editar-producto', () =>
    import('../pages/editar-producto/editar-producto.page').then((m) => m.EditarProductoPage),
  ),
  page('PromotionCodesPage', 'promotion-codes', () =>
    import('../pages/promotion-codes/promotion-codes.page').then((m) => m.PromotionCodesPage),
  ),
  // Sign-in and registration
  page('ActivaTouchIdPage', 'activa-touch-id', () =>
    import('../pages/activa-touch-id/activa-touch-id.page').then((m) => m.ActivaTouchIdPage),
  ),
  page('CambiarContrasenaPage', 'cambiar-contrasena', () =>
    import('../pages/cambiar-contrasena/cambiar-contrasena.page').then((m) => m.CambiarContrasenaPage),
  ),
  page('ConfirmarNuevaContrasenaPage', 'confirmar-nueva-contrasena', () =>
    import('../pages/confirmar-nueva-contrasena/confirmar-nueva-contrasena.page').then(
      (m) => m.ConfirmarNuevaContrasenaPage,
    ),
  ),
  page('RecuperarContrasenaPage', 'recuperar-contrasena', () =>
    import('../pages/recuperar-contrasena/recuperar-contrasena.page').then((m) => m.RecuperarContrasenaPage),
  ),
  {
    ...page('TabsInicioRegistroPage', 'tabs-inicio-registro', () =>
      import('../pages/tabs-inicio-registro/tabs-inicio-registro.page').then((m) => m.TabsInicioRegistroPage),
    ),
    ownStack: true,
  },
  page('UsuarioRegistroPage', 'usuario-registro', () =>
    import('../pages/usuario-registro/usuario-registro.page').then((m) => m.UsuarioRegistroPage),
  ),
  // Shipping
  page('DatosEnvioMiembroV4Page', 'datos-envio-miembro-v4', () =>
    import('../pages/datos-envio-miembro-v4/datos-envio-miembro-v4.page').then((m) => m.DatosEnvioMiembroV4Page),
  ),
  page('DatosEnvioV4Page', 'datos-envio-v4', () =>
    import('../pages/datos-envio-v4/datos-envio-v4.page').then((m) => m.DatosEnvioV4Page),
  ),
  // Payment and order
  page('ConfirmacionCompraV4Page', 'confirmacion-compra-v4', () =>
    import('../pages/confirmacion-compra-v4/confirmacion-compra-v4.page').then((m) => m.ConfirmacionCompraV4Page),
  ),
  page('FormaPagoV4_1Page', 'forma-pago-v4-1', () =>
    import('../pages/forma-pago-v4-1/forma-pago-v4-1.page').then((m) => m.FormaPagoV4_1Page),
  ),
  page('ResumenV4Page', 'resumen-v4', () => import('../pages/resumen-v4/resumen-v4.page').then((m) => m.ResumenV4Page)),
  // Account and addresses
  page('DireccionEnvioFormPage', 'direccion-envio-form', () =>
    import('../pages/direccion-envio-form/direccion-envio-form.page').then((m) => m.DireccionEnvioFormPage),
  ),
  page('DireccionesPage', 'direcciones', direcciones),
  page('EditarInformacionPersonalPage', 'editar-informacion-personal', () =>
    import('../pages/editar-informacion-personal/editar-informacion-personal.page').then(
      (m) => m.EditarInformacionPersonalPage,
    ),
  ),
  page('MenuConfiguracionPage', 'menu-configuracion', () =>
    import('../pages/menu-configuracion/menu-configuracion.page').then((m) => m.MenuConfiguracionPage),
  ),
  page('MiCuentaPage', 'mi-cuenta', () => import('../pages/mi-cuenta/mi-cuenta.page').then((m) => m.MiCuentaPage)),
  page('MisDireccionesV4Page', 'mis-direcciones-v4', direcciones),
  page('ModalActualizarAppPage', 'modal-actualizar-app', () =>
    import('../pages/modal-actualizar-app/modal-actualizar-app.page').then((m) => m.ModalActualizarAppPage),
  ),
  // Orders and returns
  page('DevolucionProductosDetallesPage', 'devolucion-productos-detalles', () =>
    import('../pages/devolucion-productos-detalles/devolucion-productos-detalles.page').then(
      (m) => m.DevolucionProductosDetallesPage,
    ),
  ),
  page('DevolucionProductosPage', 'devolucion-productos', () =>
    import('../pages/devolucion-productos/devolucion-productos.page').then((m) => m.DevolucionProductosPage),
  ),
  page('HistorialProductoPage', 'historial-producto', () =>
    import('../pages/historial-producto/historial-producto.page').then((m) => m.HistorialProductoPage),
  ),
  page('MensajeConfirmacionDevolucionPage', 'mensaje-confirmacion-devolucion', () =>
    import('../pages/mensaje-confirmacion-devolucion/mensaje-confirmacion-devolucion.page').then(
      (m) => m.MensajeConfirmacionDevolucionPage,
    ),
  ),
  page('OrdenPage', 'orden', () => import('../pages/orden/orden.page').then((m) => m.OrdenPage)),
  page('OrdersPage', 'orders', () => import('../pages/orders/orders.page').then((m) => m.OrdersPage)),
  // Loyalty club
  page('AgregarTarjetaClubKzPage', 'agregar-tarjeta-club-kz', () =>
    import('../pages/agregar-tarjeta-club-kz/agregar-tarjeta-club-kz.page').then((m) => m.AgregarTarjetaClubKzPage),
  ),
  page('DatosClubkzPuntosPage', 'datos-clubkz-puntos', () =>
    import('../pages/datos-clubkz-puntos/datos-clubkz-puntos.page').then((m) => m.DatosClubkzPuntosPage),
  ),
  page('DatosClubkzRewardsPage', 'datos-clubkz-rewards', () =>
    import('../pages/datos-clubkz-rewards/datos-clubkz-rewards.page').then((m) => m.DatosClubkzRewardsPage),
  ),
  page('EstadoCuentaClubkzRewardsPage', 'estado-cuenta-clubkz-rewards', () =>
    import('../pages/estado-cuenta-clubkz-rewards/estado-cuenta-clubkz-rewards.page').then(
      (m) => m.EstadoCuentaClubkzRewardsPage,
    ),
  ),
  {
    ...page('FormularioRegistroClubkzRewardsPage', 'formulario-registro-clubkz-rewards', () =>
      import('../pages/formulario-registro-clubkz-rewards/formulario-registro-clubkz-rewards.page').then(
        (m) => m.FormularioRegistroClubkzRewardsPage,
      ),
    ),
    ownStack: true,
  },
  {
    ...page('ModalMensajeClubkzPuntosPage', 'modal-mensaje-clubkz-puntos', () =>
      import('../pages/modal-mensaje-clubkz-puntos/modal-mensaje-clubkz-puntos.page').then(
        (m) => m.ModalMensajeClubkzPuntosPage,
      ),
    ),
    dialog: true,
  },
  page('ModalTarjetaClukzIdRewardsPage', 'modal-tarjeta-clukz-id-rewards', () =>
    import('../pages/modal-tarjeta-clukz-id-rewards/modal-tarjeta-clukz-id-rewards.page').then(
      (m) => m.ModalTarjetaClukzIdRewardsPage,
    ),
  ),
  page('PageModalOneTimePasswordPage', 'page-modal-one-time-password', () =>
    import('../pages/page-modal-one-time-password/page-modal-one-time-password.page').then(
      (m) => m.PageModalOneTimePasswordPage,
    ),
  ),
  // Store credit
  {
    ...page('ClienteClubKzPage', 'cliente-club-kz', () =>
      import('../pages/estado-cuenta-v4/estado-cuenta-v4.page').then((m) => m.EstadoCuentaV4Page),
    ),
    params: { legacy: true, readOnly: true },
  },
  page('ClienteClubKz_2Page', 'cliente-club-kz-2', () =>
    import('../pages/cliente-club-kz-2/cliente-club-kz-2.page').then((m) => m.ClienteClubKz_2Page),
  ),
  {
    ...page('ClienteClubKz_3Page', 'cliente-club-kz-3', () =>
      import('../pages/pagar-tarjeta-no-tarjeta-v4/pagar-tarjeta-no-tarjeta-v4.page').then(
        (m) => m.PagarTarjetaNoTarjetaV4Page,
      ),
    ),
    params: { next: 'ClienteClubKz_4Page' },
  },
  {
    ...page('ClienteClubKz_4Page', 'cliente-club-kz-4', () =>
      import('../pages/pagar-tarjeta-selec-tarjeta-v4/pagar-tarjeta-selec-tarjeta-v4.page').then(
        (m) => m.PagarTarjetaSelecTarjetaV4Page,
      ),
    ),
    params: { next: 'ClienteClubKz_5Page' },
  },
  {
    ...page('ClienteClubKz_5Page', 'cliente-club-kz-5', () =>
      import('../pages/cliente-club-kz-5/cliente-club-kz-5.page').then((m) => m.ClienteClubKz_5Page),
    ),
    params: { next: 'ClienteClubKz_6Page' },
  },
  {
    ...page('ClienteClubKz_6Page', 'cliente-club-kz-6', () =>
      import('../pages/cliente-club-kz-5/cliente-club-kz-5.page').then((m) => m.ClienteClubKz_5Page),
    ),
    params: { next: 'ClienteClubKz_7Page', saved: '5123450000000008' },
  },
  {
    ...page('ClienteClubKz_7Page', 'cliente-club-kz-7', () =>
      import('../pages/pagar-tarjeta-pago-exitoso-v4/pagar-tarjeta-pago-exitoso-v4.page').then(
        (m) => m.PagarTarjetaPagoExitosoV4Page,
      ),
    ),
    params: sampleReceipt,
  },
  page('ClubKzSummaryPage', 'club-kz-summary', () =>
    import('../pages/club-kz-summary/club-kz-summary.page').then((m) => m.ClubKzSummaryPage),
  ),
  page('EstadoCuentaV4Page', 'estado-cuenta-v4', () =>
    import('../pages/estado-cuenta-v4/estado-cuenta-v4.page').then((m) => m.EstadoCuentaV4Page),
  ),
  page('KzValeActivosPage', 'kz-vale-activos', () =>
    import('../pages/kz-vale-activos/kz-vale-activos.page').then((m) => m.KzValeActivosPage),
  ),
  page('KzValeDetallesPage', 'kz-vale-detalles', () =>
    import('../pages/kz-vale-detalles/kz-vale-detalles.page').then((m) => m.KzValeDetallesPage),
  ),
  page('KzValeEstadoDeCuentaPage', 'kz-vale-estado-de-cuenta', () =>
    import('../pages/kz-vale-estado-de-cuenta/kz-vale-estado-de-cuenta.page').then((m) => m.KzValeEstadoDeCuentaPage),
  ),
  page('PagarTarjetaAgregarTarjetaV4Page', 'pagar-tarjeta-agregar-tarjeta-v4', () =>
    import('../pages/pagar-tarjeta-agregar-tarjeta-v4/pagar-tarjeta-agregar-tarjeta-v4.page').then(
      (m) => m.PagarTarjetaAgregarTarjetaV4Page,
    ),
  ),
  page('PagarTarjetaNoTarjetaV4Page', 'pagar-tarjeta-no-tarjeta-v4', () =>
    import('../pages/pagar-tarjeta-no-tarjeta-v4/pagar-tarjeta-no-tarjeta-v4.page').then(
      (m) => m.PagarTarjetaNoTarjetaV4Page,
    ),
  ),
  page('PagarTarjetaPagarV4Page', 'pagar-tarjeta-pagar-v4', () =>
    import('../pages/pagar-tarjeta-pagar-v4/pagar-tarjeta-pagar-v4.page').then((m) => m.PagarTarjetaPagarV4Page),
  ),
  page('PagarTarjetaPagoExitosoV4Page', 'pagar-tarjeta-pago-exitoso-v4', () =>
    import('../pages/pagar-tarjeta-pago-exitoso-v4/pagar-tarjeta-pago-exitoso-v4.page').then(
      (m) => m.PagarTarjetaPagoExitosoV4Page,
    ),
  ),
  page('PagarTarjetaSelecTarjetaV4Page', 'pagar-tarjeta-selec-tarjeta-v4', () =>
    import('../pages/pagar-tarjeta-selec-tarjeta-v4/pagar-tarjeta-selec-tarjeta-v4.page').then(
      (m) => m.PagarTarjetaSelecTarjetaV4Page,
    ),
  ),
  page('PagarTarjetaV4Page', 'pagar-tarjeta-v4', () =>
    import('../pages/pagar-tarjeta-v4/pagar-tarjeta-v4.page').then((m) => m.PagarTarjetaV4Page),
  ),
  // Content and notifications
  page('InstagramPage', 'instagram', () => import('../pages/instagram/instagram.page').then((m) => m.InstagramPage)),
  page('NoticiaV4Page', 'noticia-v4', () => import('../pages/noticia-v4/noticia-v4.page').then((m) => m.NoticiaV4Page)),
  page('NoticiasV4Page', 'noticias-v4', () =>
    import('../pages/noticias-v4/noticias-v4.page').then((m) => m.NoticiasV4Page),
  ),
  page('NotificacionesPage', 'notificaciones', () =>
    import('../pages/notificaciones/notificaciones.page').then((m) => m.NotificacionesPage),
  ),
  // Earlier payment page
  page('FormaPagoV4Page', 'forma-pago-v4', () =>
    import('../pages/forma-pago-v4/forma-pago-v4.page').then((m) => m.FormaPagoV4Page),
  ),
];

export const pageRegistry: ReadonlyMap<string, PageEntry> = new Map(entries.map((entry) => [entry.name, entry]));
