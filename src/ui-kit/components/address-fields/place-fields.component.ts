import {
  booleanAttribute,
  Component,
  DestroyRef,
  inject,
  Injector,
  input,
  type OnInit,
  output,
  runInInjectionContext,
  signal,
  type Signal,
} from '@angular/core';
import { ControlContainer, FormGroupDirective, ReactiveFormsModule } from '@angular/forms';
import { ApiResourcesProvider } from '@services/api/resources';
import type { PlaceControls } from '@services/shop/address-form';
import { homeCountry } from '@services/shop/address';
import { correct, followPostalCode, type PostalPlace } from '@services/shop/postal-code';
import { firstValueFrom } from 'rxjs';
import { PhoneNumberDirective } from '../../directives/phone-number.directive';
import { TrimValueDirective } from '../../directives/trim-value.directive';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { FormFieldComponent } from '../form-field/form-field.component';
import { PickComponent } from '../pick/pick.component';
import { tooLong, wrongZipCode } from './reasons';

/** The address fields from the street to the country. The form around them needs the controls of `placeControls`. */
@Component({
  selector: 'place-fields',
  imports: [
    FormFieldComponent,
    PhoneNumberDirective,
    PickComponent,
    ReactiveFormsModule,
    TranslatePipe,
    TrimValueDirective,
  ],
  templateUrl: './place-fields.component.html',
  viewProviders: [{ provide: ControlContainer, useExisting: FormGroupDirective }],
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PlaceFieldsComponent implements OnInit {
  /** Adds an asterisk to the labels of required fields. */
  readonly marked = input(false, { transform: booleanAttribute });
  /** The country could not be loaded. An address is valid without it. */
  readonly noCountry = output<void>();

  private readonly api = inject(ApiResourcesProvider);
  /** The form around these fields. */
  private readonly form = inject(FormGroupDirective);
  private readonly injector = inject(Injector);
  private readonly lifetime = inject(DestroyRef);

  protected place: Signal<PostalPlace | null> = signal(null);
  protected readonly countries = signal<string[]>([]);
  protected readonly tooLong = tooLong;
  protected readonly zipCode = {
    ...wrongZipCode,
    zipCodeNotFound: 'zipcode-no-encontrado',
    zipCodeFail: 'ocurrio-error-zipcode',
  };

  ngOnInit(): void {
    this.place = runInInjectionContext(this.injector, () => followPostalCode({ controls: this.controls }));
    void this.loadCountry();
  }

  async loadCountry(): Promise<void> {
    const country = await firstValueFrom(this.api.findTopGeoNodes())
      .then(homeCountry)
      .catch(() => undefined);
    if (this.lifetime.destroyed) return;
    if (!country) return this.noCountry.emit();
    this.countries.set([country]);
    correct(this.controls.country, country);
  }

  /** When the search for the postal code has failed, leaving the field starts it again. */
  protected searchAgain(): void {
    const { zipCode } = this.controls;
    if (zipCode.hasError('zipCodeFail')) zipCode.setValue(zipCode.value);
  }

  private get controls(): PlaceControls {
    return this.form.control.controls as unknown as PlaceControls;
  }
}
