import { Component } from '@angular/core';
import { thisPage } from '@services/foundation/this-page';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface ReturnConfirmationResult {
  action: 'cancel' | 'confirm';
}

declare module '@services/foundation/navigation' {
  interface PageAnswers {
    MensajeConfirmacionDevolucionPage: ReturnConfirmationResult;
  }
}

/** Asks the customer to confirm a return, because products of an order can only be returned once. */
@Component({
  selector: 'page-mensaje-confirmacion-devolucion',
  imports: [IconComponent, TranslatePipe],
  template: `<div class="sheet-body advice">
    <span class="seal"><app-icon name="box" /></span>
    <h2 class="eyebrow">{{ 'estas-seguro-que-son-todos-los-articulos' | translate }}</h2>
    <p>{{ 'mensaje-advertencia-devolucion' | translate }}</p>
    <div class="answers">
      <button class="btn soft caps" (click)="answer('cancel')">{{ 'cancelar' | translate }}</button>
      <button class="btn caps" (click)="answer('confirm')">{{ 'confirmar' | translate }}</button>
    </div>
  </div>`,
  styles: `
    .eyebrow {
      font-size: var(--text-m);
      letter-spacing: 0.02em;
    }
  `,
})
export class MensajeConfirmacionDevolucionPage {
  private readonly page = thisPage<'MensajeConfirmacionDevolucionPage'>();

  protected answer(action: ReturnConfirmationResult['action']): void {
    void this.page.close({ action });
  }
}
