import { Component, inject, input } from '@angular/core';
import { type ChainChoice, ChainProvider } from '@services/shop/chain';
import { thisPage } from '@services/foundation/this-page';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

declare module '@services/foundation/navigation' {
  interface PageAnswers {
    CambioTiendaV4Page: string | null;
  }
}

/** The small choice between the two chains beside the tab bar's logo. */
@Component({
  selector: 'page-cambio-tienda-v4',
  imports: [TranslatePipe],
  template: `<span class="sub">{{ 'cambiar-tienda' | translate }}</span>
    @for (chain of chains.choices(); track chain.name) {
      <button
        [class]="chain.current ? 'activo' : 'inactivo'"
        [attr.aria-current]="chain.current"
        (click)="close(chain)"
      >
        <img [src]="chain.current && chain.name === 'quenforta' ? chain.logoWhite : chain.logo" [alt]="chain.name" />
      </button>
    }`,
  styleUrl: './cambio-tienda-v4.page.css',
})
export class CambioTiendaV4Page {
  readonly params = input<object>({});

  protected readonly chains = inject(ChainProvider);
  private readonly page = thisPage();

  /** Answers the new store id, or null when the chain stays. */
  protected close({ current, storeId }: ChainChoice): Promise<void> {
    return this.page.close(current ? null : storeId);
  }
}
