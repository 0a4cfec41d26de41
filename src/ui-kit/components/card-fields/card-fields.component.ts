import { booleanAttribute, Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TrimValueDirective } from '../../directives/trim-value.directive';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { FormFieldComponent } from '../form-field/form-field.component';
import { InputTarjetaComponent } from '../input-tarjeta/input-tarjeta.component';
import { PickComponent } from '../pick/pick.component';
import type { CardForm } from './card-form';
import { SecurityCodeComponent } from './security-code.component';

/** The fields to type in a bank card. */
@Component({
  selector: 'card-fields',
  imports: [
    FormFieldComponent,
    InputTarjetaComponent,
    PickComponent,
    ReactiveFormsModule,
    SecurityCodeComponent,
    TranslatePipe,
    TrimValueDirective,
  ],
  template: `<ng-container [formGroup]="form()">
    <form-field
      [label]="labels().numeroTarjeta"
      [marked]="marked()"
      [reasons]="{ minlength: 'numero-tarjeta-invalida' }"
    >
      <input-tarjeta
        formControlName="numeroTarjeta"
        [labelKeyTranslate]="labels().numeroTarjeta"
        showCardIcon
        placeholderEnabled
        placeholder="XXXX&nbsp;&nbsp;XXXX&nbsp;&nbsp;XXXX&nbsp;&nbsp;XXXX"
      />
    </form-field>
    <form-field
      [label]="labels().titular"
      [reasons]="{
        invalidUserWithOutSpecialWithOutNumberWithWhiteSpace: 'caracteres-no-validos',
        invalidUserWithOutSpecialWithWhiteSpace: 'caracteres-no-validos',
      }"
    >
      <input
        formControlName="titular"
        autocomplete="new-password"
        [placeholder]="'nombre-escrito-como-en-tarjeta' | translate"
      />
    </form-field>
    <div class="two">
      <form-field [label]="labels().fechaExpiracion"
        ><pick formControlName="fechaExpiracion" expiry placeholder="mes-y-ano-de-expiracion"
      /></form-field>
      <security-code [control]="form().controls.cvv" [label]="labels().cvv" />
    </div>
  </ng-container>`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class CardFieldsComponent {
  readonly form = input.required<CardForm>();
  /** Adds a star to the label of the card number. */
  readonly marked = input(false, { transform: booleanAttribute });
  /** Dictionary keys. */
  readonly labels = input<Record<keyof CardForm['controls'], string>>({
    numeroTarjeta: 'numero-tarjeta',
    titular: 'nombre-tarjeta-habiente',
    fechaExpiracion: 'fecha-expiracion',
    cvv: 'numero-cvv2',
  });
}
