import { Component, inject } from '@angular/core';
import { ScannerLight } from '@platform/screen-brightness';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { thisPage } from '@services/foundation/this-page';
import { TarjetaClubkzRewardsComponent } from '@ui-kit/components/tarjeta-clubkz-rewards/tarjeta-clubkz-rewards.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** Shows the bar code of the club card for the scanner at the till. The screen is bright while the page is open. */
@Component({
  selector: 'page-modal-tarjeta-clukz-id-rewards',
  imports: [TarjetaClubkzRewardsComponent, TranslatePipe],
  providers: [ScannerLight],
  template: `<div class="at-till">
    <h1 class="title">Tu {{ 'clubkz' | translate }} ID</h1>
    <p class="sub">
      Muestra este código de barras en la caja para acumular los puntos de tu compra. No olvides aumentar el brillo de
      la pantalla.
    </p>
    <tarjeta-clubkz-rewards type="ATRAS" [clubkzBalance]="globalVars.person?.clubkzBalance?.blueServiceResponse" />
    <button class="btn" (click)="page.close()">Cerrar</button>
  </div>`,
  styles: `
    /* the page with the club card's barcode, to be shown at a till */
    .at-till {
      display: grid;
      grid-template-rows: auto auto 1fr auto;
      justify-items: center;
      gap: var(--s2);
      min-height: 100vh;
      padding: calc(var(--safe-top) + var(--gutter)) var(--gutter) calc(var(--safe-bottom) + var(--s4));
      background: var(--card);
      text-align: center;
      text-wrap: balance;
    }
    .at-till .btn {
      min-width: 180px;
    }
    :host {
      overflow-y: auto;
    }
    tarjeta-clubkz-rewards {
      align-self: center;
      width: 100%;
    }
  `,
})
export class ModalTarjetaClukzIdRewardsPage {
  protected readonly globalVars = inject(GlobalVarsProvider);
  protected readonly page = thisPage();
  private readonly light = inject(ScannerLight);

  ionViewWillEnter(): void {
    void this.light.on();
  }
  ionViewWillLeave(): void {
    this.light.off();
  }
}
