/*
 * Shows the inputs of a delivery address in a form that the parent creates and passes in, so
 * values and validity stay with the parent's form. The keys of the error messages come from
 * `reasons`.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { PersonContact } from '@services/api/records/address';
import type { AddressForm } from '@services/shop/address-form';
import { PhoneNumberDirective } from '../../directives/phone-number.directive';
import { TrimValueDirective } from '../../directives/trim-value.directive';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { FormFieldComponent } from '../form-field/form-field.component';
import { PlaceFieldsComponent } from './place-fields.component';
import { tooLong, wrongPhone } from './reasons';

/** The fields of a delivery address. */
@Component({
  selector: 'address-fields',
  imports: [
    FormFieldComponent,
    PhoneNumberDirective,
    PlaceFieldsComponent,
    ReactiveFormsModule,
    TranslatePipe,
    TrimValueDirective,
  ],
  templateUrl: './address-fields.component.html',
  host: { class: 'form' },
})
export class AddressFieldsComponent {
  readonly form = input.required<AddressForm>();
  /** The address, if an existing one is edited. Its name (`nickName`) can't be changed then. */
  readonly edited = input<PersonContact | null>();

  /**
   * A template reads the members of its class, not the module's constants, hence these copies. For
   * `calle`, a `maxlength` error leads to the key 'el-campo-solo-acepta-hasta-x-caracteres-calle'.
   */
  protected readonly tooLong = tooLong;
  protected readonly wrongPhone = wrongPhone;
}
