import { Component, computed, inject, input } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { offerOperations } from '@services/shop/offers';

const MAX_RIBBONS = 2;

/** Labels of a product: "Nuevo", its offers, and labels that are pictures. */
@Component({
  selector: 'attr-ribbon',
  templateUrl: './attr-ribbon.component.html',
  styleUrl: './attr-ribbon.component.css',
})
export class AttrRibbonComponent {
  readonly producto = input<Pick<CatalogEntryView, 'attributes'> | null>();
  /** CSS class of the pictures. The product page uses "large". */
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
      .slice(0, MAX_RIBBONS);
  });

  protected readonly pictures = computed(() => {
    const withPicture = this.dictionary.list(`attr-ribbon-exclude-custom-${this.globalVars.storeId}`);
    return this.displayed()
      .filter(({ identifier }) => withPicture.includes(identifier))
      .slice(0, MAX_RIBBONS)
      .flatMap(({ values }) => values ?? [])
      .map(({ value }) => ({ name: value, address: this.dictionary.setting(`attr-ribbon-img-identifier-${value}`) }))
      .filter(({ address }) => address);
  });
}
