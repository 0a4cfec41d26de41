import {
  booleanAttribute,
  Component,
  inject,
  input,
  type OnInit,
  Injector,
  runInInjectionContext,
  signal,
  type Signal,
} from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { ApiResourcesProvider } from '@services/api/resources';
import { withoutAccents } from '@services/foundation/values';
import type { AddressForm } from '@services/shop/address-form';
import { followPostalCode, type PostalPlace } from '@services/shop/postal-code';
import { FormFieldComponent } from '../form-field/form-field.component';
import { PickComponent } from '../pick/pick.component';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { TrimValueDirective } from '../../directives/trim-value.directive';

const plain = (text: string) => withoutAccents(text).toLowerCase();
const tooLong = (field: string) => ({ maxlength: `el-campo-solo-acepta-hasta-x-caracteres-${field}` });

/** The fields of a delivery address, for every form that asks for one. */
@Component({
  selector: 'address-fields',
  imports: [FormFieldComponent, PickComponent, ReactiveFormsModule, TranslatePipe, TrimValueDirective],
  templateUrl: './address-fields.component.html',
  host: { class: 'form' },
})
export class AddressFieldsComponent implements OnInit {
  readonly form = input.required<AddressForm>();
  /** An address that is there already keeps its name. */
  readonly edits = input(false, { transform: booleanAttribute });

  private readonly api = inject(ApiResourcesProvider);
  private readonly injector = inject(Injector);

  protected place: Signal<PostalPlace | null> = signal(null);
  protected readonly countries = signal<string[]>([]);
  protected readonly tooLong = Object.fromEntries(
    ['nickName', 'firstName', 'firstLastName', 'secondLastName', 'logonId', 'calle', 'numExt', 'numInt'].map(
      (field) => [field, tooLong(field)],
    ),
  );
  protected readonly phone = lengthReasons('la-longitud-debe-de-ser-de-10-caracteres');
  protected readonly zipCode = {
    ...lengthReasons('la-longitud-debe-de-ser-de-5-caracteres'),
    zipCodeNotFound: 'zipcode-no-encontrado',
    zipCodeFail: 'ocurrio-error-zipcode',
  };

  ngOnInit(): void {
    this.place = runInInjectionContext(this.injector, () => followPostalCode(this.form()));
    this.api.findTopGeoNodes().subscribe({
      next: ({ GeoNode = [] }) => {
        const country = GeoNode.find(({ name }) => plain(name) === 'mexico')?.name;
        if (!country) return;
        this.countries.set([country]);
        this.form().controls.country.setValue(country);
      },
      error: () => undefined, // the address is good without it
    });
  }
}

const lengthReasons = (text: string) => ({
  minlength: text,
  maxlength: text,
  invalidPhoneNumber: 'el-campo-contiene-caracteres-no-permitidos',
});
