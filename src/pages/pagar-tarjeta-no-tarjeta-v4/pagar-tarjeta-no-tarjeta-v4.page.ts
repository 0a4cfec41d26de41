import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageStack } from '@services/foundation/navigation';
import { ChainProvider } from '@services/shop/chain';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import type { EarlierStepNavParams } from '../pagar-tarjeta-selec-tarjeta-v4/pagar-tarjeta-selec-tarjeta-v4.page';

/** An older page to pay off the store card, for customers without a saved bank card. */
@Component({
  selector: 'page-pagar-tarjeta-no-tarjeta-v4',
  imports: [IonContent, IconComponent, PageHeaderComponent, TranslatePipe],
  template: `<page-header
      [title]="(params().next ? 'cliente-club-kz-title' : 'metodos-de-pago') | translate"
      withMenu
    />
    <ion-content>
      <h2 class="title page-title">{{ 'pagar-tarjeta-bancaria' | translate }}</h2>
      <div class="empty">
        <img [src]="picture()" alt="" width="210" height="158" />
        <p class="label">{{ 'no-tarjetas-registradas' | translate }}</p>
      </div>
      <div class="next-step">
        <button class="btn wide caps" [disabled]="!params().next" (click)="addTarjeta()">
          <app-icon name="plus" small /> {{ 'agregar-tarjeta-pago' | translate }}
        </button>
      </div>
    </ion-content>`,
})
export class PagarTarjetaNoTarjetaV4Page {
  readonly params = input<EarlierStepNavParams>({});

  private readonly stack = inject(PageStack);
  protected readonly picture = inject(ChainProvider).emptyPicture;

  protected addTarjeta(): void {
    void this.stack.push(this.params().next!);
  }
}
