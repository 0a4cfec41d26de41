import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ChainProvider } from '@services/shop/chain';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';

/** What a shopper would call the pages that aren't built yet; the first that fits. */
const names: [RegExp, string][] = [
  [/DetalleProducto|Caracteristicas|Notificarme/, 'Producto'],
  [/Carrito|EditarProducto|ContinuarCompra/, 'Carrito'],
  [/PromotionCodes/, 'Cupones'],
  [/DatosEnvio|FormaPago|Resumen|ConfirmacionCompra/, 'Compra'],
  [/Devolucion/, 'Devoluciones'],
  [/Orden|Orders|Historial/, 'Mis pedidos'],
  [/Direccion/, 'Mis direcciones'],
  [/Vale|PagarTarjeta|ClienteClubKz|ClubKzSummary|EstadoCuentaV4/, 'Tarjeta kz'],
  [/Clubkz|ClubKz|Clukz|OneTimePassword/, 'club kz'],
  [/Sucursales|Disponib/, 'Sucursales'],
  [/Categorias/, 'Departamentos'],
  [/Productos|Filtros/, 'Productos'],
  [/Favoritos/, 'Favoritos'],
  [/Noticia|Instagram/, 'Noticias'],
  [/Notificaciones/, 'Notificaciones'],
  [/./, 'Mi cuenta'],
];

/** Stands in for every screen that isn't built yet, and says which one that is. */
@Component({
  selector: 'page-not-built',
  imports: [IonContent, PageHeaderComponent],
  template: `<page-header [title]="name()" />
    <ion-content>
      <div class="empty whole">
        <img [src]="emptyPicture()" alt="" />
        <h2 class="title">Esta pantalla aún no está lista</h2>
      </div>
    </ion-content>`,
})
export class NotBuiltPage {
  readonly params = input.required<{ page: string }>();

  protected readonly name = computed(() => names.find(([pages]) => pages.test(this.params().page))![1]);
  protected readonly emptyPicture = inject(ChainProvider).emptyPicture;
}
