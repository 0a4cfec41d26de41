import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageStack } from '@services/foundation/navigation';
import type { PageName } from '@services/foundation/page-names';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { CardMaskPipe } from '@ui-kit/pipes/card-mask.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface EarlierStepNavParams {
  /** The page that follows. Without one, the buttons are disabled. */
  next?: PageName;
}

/** An older page to pay off the store card. It lets the customer choose from two sample cards. */
@Component({
  selector: 'page-pagar-tarjeta-selec-tarjeta-v4',
  imports: [IonContent, CardMaskPipe, IconComponent, PageHeaderComponent, TranslatePipe],
  template: `<page-header
      [title]="(params().next ? 'cliente-club-kz-title' : 'metodos-de-pago') | translate"
      withMenu
    />
    <ion-content>
      <h2 class="title page-title">{{ 'pagar-tarjeta-bancaria' | translate }}</h2>
      <section class="card choice">
        @for (card of cards; track card.brand) {
          <div class="saved">
            <label class="check">
              <input type="checkbox" />
              <span>
                @if (!params().next) {
                  {{ card.brand }}<br />
                }
                {{ 'nombre' | translate }}<br /><span class="sub">{{ card.number | cardMask }}</span>
              </span>
            </label>
            <button class="tap" aria-label="Eliminar" disabled><app-icon name="trash" small /></button>
          </div>
        }
      </section>
      <div class="form">
        @if (!params().next) {
          <button class="btn wide caps" disabled>{{ 'pagar-mi-tarjeta' | translate }}</button>
        }
        <button class="btn wide caps" [disabled]="!params().next" (click)="addTarjeta()">
          <app-icon name="plus" small /> {{ 'agregar-tarjeta-pago' | translate }}
        </button>
      </div>
    </ion-content>`,
  styles: `
    /* a saved card, with a button to delete it */
    .saved {
      display: flex;
      align-items: center;
    }
    .saved .check {
      flex: 1;
    }
    .saved + .saved {
      border-top: 1px solid var(--line);
    }
  `,
})
export class PagarTarjetaSelecTarjetaV4Page {
  readonly params = input<EarlierStepNavParams>({});

  private readonly stack = inject(PageStack);
  protected readonly cards = [
    { brand: 'Visa', number: '4111111111110008' },
    { brand: 'Mastercard', number: '5123450000004437' },
  ];

  protected addTarjeta(): void {
    void this.stack.push(this.params().next!);
  }
}
