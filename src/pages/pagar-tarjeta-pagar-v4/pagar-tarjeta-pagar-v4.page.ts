import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ValidationProvider } from '@services/foundation/validation';
import { CardFieldsComponent } from '@ui-kit/components/card-fields/card-fields.component';
import { shortCodeCardForm } from '@ui-kit/components/card-fields/card-form';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** An older form for a bank card. Its data isn't used. */
@Component({
  selector: 'page-pagar-tarjeta-pagar-v4',
  imports: [IonContent, CardFieldsComponent, PageHeaderComponent, TranslatePipe],
  template: `<page-header [title]="'metodos-de-pago' | translate" withMenu />
    <ion-content>
      <div class="page">
        <div class="form"><card-fields [form]="form" marked /></div>
      </div>
    </ion-content>`,
})
export class PagarTarjetaPagarV4Page {
  protected readonly form = shortCodeCardForm(inject(ValidationProvider));
}
