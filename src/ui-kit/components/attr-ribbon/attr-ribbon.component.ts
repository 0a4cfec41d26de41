import { Component, computed, inject, input } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { offerOperations } from '@services/shop/helper/offers';

const MOST = 2;

/** What sets a product apart: "Nuevo", its offer, and marks with a picture. */
@Component({
  selector: 'attr-ribbon',
  templateUrl: './attr-ribbon.component.html',
  styleUrl: './attr-ribbon.component.css',
})
export class AttrRibbonComponent {
  readonly producto = input<Pick<CatalogEntryView, 'attributes'> | null>();
  /** Classes of the pictures; the product page has "large" ones. */
  readonly extraClassImg = input('');

  private readonly dictionary = inject(TranslateProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly offersOfOtherChains = offerOperations().offersOfOtherChains;

  protected readonly active = computed(() => this.dictionary.isActive('ribbons-activo'));
  private readonly displayed = computed(
    () => this.producto()?.attributes?.filter(({ storeDisplay }) => storeDisplay === 'true') ?? [],
  );

  protected readonly ribbons = computed(() => {
    const left = [
      ...this.dictionary.list(`attr-ribbon-exclude-${this.globalVars.storeId}`),
      ...this.offersOfOtherChains(),
    ];
    return this.displayed()
      .filter(({ identifier }) => !left.includes(identifier))
      .slice(0, MOST);
  });

  protected readonly pictures = computed(() => {
    const withPicture = this.dictionary.list(`attr-ribbon-exclude-custom-${this.globalVars.storeId}`);
    return this.displayed()
      .filter(({ identifier }) => withPicture.includes(identifier))
      .slice(0, MOST)
      .flatMap(({ values }) => values)
      .map(({ value }) => ({ name: value, address: this.dictionary.setting(`attr-ribbon-img-identifier-${value}`) }))
      .filter(({ address }) => address);
  });
}
