import { Component, computed, inject, input } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { TranslateProvider } from '@services/foundation/translate';
import { formatNumber } from '@services/foundation/values';
import { PriceBlockComponent } from '@ui-kit/components/price-block/price-block.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** The two prices of an electronics product: in fortnightly payments with a voucher, or in one payment. */
@Component({
  selector: 'product-instalments',
  imports: [PriceBlockComponent, TranslatePipe],
  template: `<p class="sub">
      {{ 'modelo' | translate }}: {{ product().partNumber }} | {{ 'codigo' | translate }}:
      {{ product().productEntryField }}
    </p>
    <h1 class="name">{{ product().name }}</h1>
    <div class="ways">
      @if (payments(); as payments) {
        <div>
          <p class="sub">{{ 'con' | translate }} <b>kzvale</b></p>
          <b>{{ payments.each }}</b>
          <p class="sub">{{ payments.total }}</p>
        </div>
      }
      <div>
        <p class="sub">{{ 'de-contado' | translate }}</p>
        <price-block [producto]="cash()" />
        <p class="sub">{{ 'un-solo-pago' | translate }}</p>
      </div>
    </div>`,
  styles: `
    :host {
      display: block;
      padding: var(--s4) var(--gutter);
    }
    .ways {
      display: grid;
      grid-auto-columns: minmax(0, 1fr);
      grid-auto-flow: column;
      gap: var(--s4);
      margin-top: var(--s3);
    }
    .ways > div + div {
      padding-left: var(--s4);
      border-left: 1px solid var(--line);
    }
    .ways > div > b {
      font-size: var(--text-l);
      font-weight: var(--heavy);
    }
  `,
})
export class InstalmentsComponent {
  readonly product = input.required<CatalogEntryView>();

  private readonly translate = inject(TranslateProvider);

  /** Only the price: the chain's offers don't apply to it. */
  protected readonly cash = computed(() => ({ price: this.product().price }));
  protected readonly payments = computed(() => {
    const { precioQuincenal, precioTotalQuincenas, quincenas } = this.product();
    if (!precioQuincenal || !quincenas) return null;
    const fill = (key: string, values: Record<string, string>) =>
      this.translate.fill(this.translate.instant(key), values);
    return {
      each: fill('mensaje-precio-quincenal', { precioQuincenal: formatNumber(precioQuincenal) }),
      total: fill('mensaje-precio-total-quincenas', {
        precioTotalQuincenas: formatNumber(precioTotalQuincenas),
        quincenas,
      }),
    };
  });
}
