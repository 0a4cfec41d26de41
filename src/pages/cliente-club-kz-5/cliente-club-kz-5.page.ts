import { Component, inject, input } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { PageStack } from '@services/foundation/navigation';
import type { PageName } from '@services/foundation/page-names';
import { SecurityCodeComponent } from '@ui-kit/components/card-fields/security-code.component';
import { FormFieldComponent } from '@ui-kit/components/form-field/form-field.component';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { InputTarjetaComponent } from '@ui-kit/components/input-tarjeta/input-tarjeta.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PickComponent } from '@ui-kit/components/pick/pick.component';
import { CardMaskPipe } from '@ui-kit/pipes/card-mask.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface EarlierCardNavParams {
  next: PageName;
  /** The number of a saved sample card to pay with, instead of a new card. */
  saved?: string;
}

/** An older page to pay off the store card. It asks for the card's data, but doesn't check, store or send it. */
@Component({
  selector: 'page-cliente-club-kz-5',
  imports: [
    IonContent,
    CardMaskPipe,
    FormFieldComponent,
    IconComponent,
    InputTarjetaComponent,
    PageHeaderComponent,
    PickComponent,
    ReactiveFormsModule,
    SecurityCodeComponent,
    TranslatePipe,
  ],
  template: `<page-header [title]="'cliente-club-kz-title' | translate" withMenu />
    <ion-content>
      <h2 class="title page-title">{{ (params().saved ? 'pagar-tarjeta-bancaria' : 'nueva-tarjeta') | translate }}</h2>
      @if (params().saved; as number) {
        <section class="card choice">
          <label class="check">
            <input type="checkbox" />
            <span>
              {{ 'nombre' | translate }}<br /><span class="sub">{{ number | cardMask }}</span>
            </span>
          </label>
        </section>
      }
      <div class="form">
        @if (!params().saved) {
          <form-field label="numeracion-tarjeta">
            <input-tarjeta
              labelKeyTranslate="numeracion-tarjeta"
              hiddenNumber
              placeholderEnabled
              placeholder="XXXX&nbsp;&nbsp;&nbsp;XXXX&nbsp;&nbsp;&nbsp;XXXX&nbsp;&nbsp;&nbsp;XXXX"
            />
          </form-field>
        }
        <security-code [control]="code" label="codigo-seguridad" />
        <form-field label="fecha-vencimiento"><pick expiry [formControl]="expiry" /></form-field>
        <p class="notice"><app-icon name="alert" /> {{ 'la-tarjeta-bancaria-a-ingresar-debera' | translate }}</p>
      </div>
      <div class="next-step">
        <button class="btn wide" (click)="realizarPago()">{{ 'realizar-pago' | translate }}</button>
      </div>
    </ion-content>`,
})
export class ClienteClubKz_5Page {
  readonly params = input.required<EarlierCardNavParams>();

  private readonly stack = inject(PageStack);
  protected readonly code = new FormControl('', { nonNullable: true });
  protected readonly expiry = new FormControl('', { nonNullable: true });

  protected realizarPago(): void {
    void this.stack.push(this.params().next);
  }
}
