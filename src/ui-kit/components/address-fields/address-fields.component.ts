import { booleanAttribute, Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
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
  /** True when an existing address is edited. Its name (`nickName`) can't be changed then. */
  readonly edits = input(false, { transform: booleanAttribute });

  protected readonly tooLong = tooLong;
  protected readonly wrongPhone = wrongPhone;
}
