import { Component, inject } from '@angular/core';
import { thisPage } from '@services/foundation/this-page';
import { ChainProvider } from '@services/shop/chain';
import { PlaceholderPipe } from '@ui-kit/pipes/placeholder.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/**
 * A sheet for users who open the in-store mode far from the chain's stores. Closes with the role "ok" or "verSucursales".
 */
@Component({
  selector: 'page-lejos-de-tienda-fisica',
  imports: [PlaceholderPipe, TranslatePipe],
  template: `<div class="sheet-body advice">
    <img [src]="chain.current()?.shopFront" alt="" width="210" height="154" />
    <h2 class="title">
      {{ 'parece-que-no-estas-en-tienda-fisica' | translate | placeholder: { cadena: chain.current()?.name } }}
    </h2>
    <p class="sub">{{ 'mensaje-parece-que-no-estas-en-tienda-fisica' | translate }}</p>
    <div class="answers">
      <button class="btn soft" (click)="page.close(undefined, 'ok')">{{ 'ok' | translate }}</button>
      <button class="btn" (click)="page.close(undefined, 'verSucursales')">{{ 'ver-sucursales' | translate }}</button>
    </div>
  </div>`,
})
export class LejosDeTiendaFisicaPage {
  protected readonly page = thisPage();
  protected readonly chain = inject(ChainProvider);
}
