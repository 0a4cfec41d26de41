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
import { TranslateProvider } from '@services/foundation/translate';
import type { PlaceControls } from '@services/shop/address-form';
import { homeCountry } from '@services/shop/helper/address';
import { followPostalCode, type PostalPlace } from '@services/shop/postal-code';
import { firstValueFrom } from 'rxjs';
import { TrimValueDirective } from '../../directives/trim-value.directive';
import { FormFieldComponent } from '../form-field/form-field.component';
import { PickComponent } from '../pick/pick.component';
import { tooLong, wrongLength } from './reasons';

/** From the street to the country: the part of a form, with `placeControls`, that every address has. */
@Component({
  selector: 'place-fields',
  imports: [FormFieldComponent, PickComponent, ReactiveFormsModule, TrimValueDirective],
  templateUrl: './place-fields.component.html',
  viewProviders: [{ provide: ControlContainer, useExisting: FormGroupDirective }],
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PlaceFieldsComponent implements OnInit {
  /** What has to be filled in has an asterisk. */
  readonly marked = input(false, { transform: booleanAttribute });
  /** The countries could not be had. An address is good without. */
  readonly noCountry = output<void>();

  private readonly api = inject(ApiResourcesProvider);
  /** The one that the fields stand in. */
  private readonly form = inject(FormGroupDirective);
  private readonly injector = inject(Injector);
  private readonly lifetime = inject(DestroyRef);
  private readonly translate = inject(TranslateProvider);

  protected place: Signal<PostalPlace | null> = signal(null);
  protected readonly countries = signal<string[]>([]);
  protected readonly tooLong = tooLong;
  protected readonly zipCode = {
    ...wrongLength('la-longitud-debe-de-ser-de-5-caracteres'),
    invalidPhoneNumber: 'el-campo-contiene-caracteres-no-permitidos',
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
    this.controls.country.setValue(country);
  }

  /** Who leaves the field tries again, where the search has failed. */
  protected searchAgain(): void {
    const { zipCode } = this.controls;
    if (zipCode.hasError('zipCodeFail')) zipCode.setValue(zipCode.value);
  }

  private get controls(): PlaceControls {
    return this.form.control.controls as unknown as PlaceControls;
  }

  protected name(key: string): string {
    return this.translate.instant(key) + (this.marked() ? '*' : '');
  }
}
