import { Component, computed, inject, input, linkedSignal, type OnInit } from '@angular/core';
import { NavigationProvider } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { escaped } from '@services/foundation/values';
import { storeNameOf } from '@services/shop/nearest-store';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { ButtonSelectorDirective } from '@ui-kit/directives/button-selector.directive';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { ProductDetail, type Size } from './product-detail';
import { MarkedSize } from './marked-size';
import { SizeChoiceComponent } from './size-choice.component';
import { StoreSizes } from './store-sizes';

/**
 * Shown in a store: the sizes that it has, the sizes that are sold online, and a way to find a missing size elsewhere.
 */
@Component({
  selector: 'store-sizes',
  imports: [ButtonSelectorDirective, IconComponent, SafeHtmlPipe, SizeChoiceComponent, TranslatePipe],
  providers: [StoreSizes],
  templateUrl: './store-sizes.component.html',
  styleUrl: './store-sizes.component.css',
})
export class StoreSizesComponent implements OnInit {
  /** The part number or the name on the shelf label. */
  readonly label = input.required<string>();

  private readonly navigation = inject(NavigationProvider);
  private readonly markedSize = inject(MarkedSize);
  private readonly servers = inject(Servers);
  private readonly translate = inject(TranslateProvider);
  protected readonly detail = inject(ProductDetail);
  protected readonly store = inject(StoreSizes);

  /** When nothing is known about the store, start with the sizes that are sold online. */
  protected readonly pane = linkedSignal<'enTienda' | 'enLinea'>(() =>
    this.store.availability() === null ? 'enLinea' : 'enTienda',
  );
  protected readonly message = computed(() =>
    this.translate.fill(this.translate.instant('tallas-disponibles-en-tienda'), {
      nombreTienda: escaped(storeNameOf(this.store.physicalStore())),
    }),
  );
  /** The sizes that this store doesn't have. The user can look for them in other stores. */
  private readonly missing = computed(() => {
    const here = this.store.availability()?.partNumbers ?? [];
    return this.detail.sizes().filter((size) => !here.includes(size.partNumber));
  });
  protected readonly wanted = computed(
    () => this.missing().find(({ id }) => id === this.detail.chosen()?.id) ?? this.missing()[0],
  );
  protected readonly picker = computed(() => ({
    title: this.translate.instant('seleccionar-talla'),
    selectedValue: this.wanted()?.id,
    items: this.missing().map(({ id, value }) => ({ text: value, value: id })),
  }));

  ngOnInit(): void {
    this.store.watch(this.label());
  }

  protected pick(id: unknown): void {
    const size = this.detail.sizes().find((each) => each.id === id);
    if (size) this.detail.choose(size);
  }

  protected async lookElsewhere(size: Size): Promise<void> {
    const parentProducto = this.detail.product();
    if (!parentProducto) return;
    this.detail.choose(size);
    const physicalStores = this.store.storesWith(size.partNumber);
    const sellsOnline = this.detail.sellsOnline();
    // Without a store that has it, the customer can only buy it online.
    if (!physicalStores.length && sellsOnline && this.detail.stock() !== 'shown') {
      await this.servers.ask(() => this.detail.readStock());
      if (this.detail.stock() !== 'shown') return;
    }
    const { role } = await this.navigation.openModal(
      'DisponibiliddEnOtrasTiendasFisicasPage',
      {
        producto: this.detail.skuOf(size),
        parentProducto,
        physicalStores,
        enLinea: sellsOnline ? this.detail.online() : [],
      },
      { sheet: 'auto' },
    );
    if (role === 'agregarCarrito') await this.markedSize.addToCart();
  }
}
