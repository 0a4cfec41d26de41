import { Component, inject } from '@angular/core';
import { type Chain, chains } from '@services/foundation/chains';
import { ChainProvider } from '@services/shop/chain';
import { thisPage } from '@services/foundation/this-page';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

declare module '@services/foundation/navigation' {
  interface PageAnswers {
    CambioTiendaV4Page: string | null;
  }
}

/** A small menu next to the logo in the tab bar, to switch between the two chains. */
@Component({
  selector: 'page-cambio-tienda-v4',
  imports: [TranslatePipe],
  template: `<span class="sub">{{ 'cambiar-tienda' | translate }}</span>
    @for (chain of chains; track chain) {
      @let here = chain === current();
      <button [class]="here ? 'activo' : 'inactivo'" [attr.aria-current]="here" (click)="close(chain)">
        <img [src]="here ? chain.logoOnAccent : chain.logo" [alt]="chain.name" />
      </button>
    }
    <span class="spoken">
      <button tabindex="-1" (click)="page.close(null)">{{ 'cerrar' | translate }}</button>
    </span>`,
  styleUrl: './cambio-tienda-v4.page.css',
})
export class CambioTiendaV4Page {
  protected readonly chains = chains;
  protected readonly current = inject(ChainProvider).current;
  private readonly chosen = inject(ChainProvider).chosen;
  protected readonly page = thisPage<'CambioTiendaV4Page'>();

  /** Closes with the id of the chosen store, or with null when the customer is there already, and not just on a visit. */
  protected close(chain: Chain): Promise<void> {
    return this.page.close(chain === this.current() && chain === this.chosen ? null : chain.storeId);
  }
}
