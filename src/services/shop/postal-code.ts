import { inject, signal, type Signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import type { Neighbourhood } from '@services/api/records/address';
import { ApiResourcesProvider } from '@services/api/resources';
import { LoaderProvider } from '@services/foundation/loader';
import { digitsOf } from '@services/foundation/values';
import { catchError, distinctUntilChanged, finalize, map, of, startWith, switchMap } from 'rxjs';

/** The values that the user can choose for a postal code. */
export interface PostalPlace {
  neighbourhoods: string[];
  state: string;
  cities: string[];
}

/** Any form with these four fields. */
interface AddressForm {
  controls: Record<'zipCode' | 'colonia' | 'state' | 'city', AbstractControl>;
}

const LENGTH = 5;

/**
 * Looks up the postal code of an address form whenever it changes, and fills in the other fields. Returns the values
 * that the user can choose, or null if there are none. The field of the code then has the error `zipCodeNotFound`, or
 * `zipCodeFail` if the request failed. After `zipCodeFail`, setting the same code again repeats the request. Call it in
 * a constructor:
 *
 *     protected readonly place = followPostalCode(this.form);
 */
export function followPostalCode(form: AddressForm): Signal<PostalPlace | null> {
  const api = inject(ApiResourcesProvider);
  const loader = inject(LoaderProvider);
  const place = signal<PostalPlace | null>(null);
  const { zipCode, colonia, state, city } = form.controls;
  /** The neighbourhood of the address that is edited. Other postal codes may have one with the same name. */
  const stored = { code: digitsOf(zipCode.value), colonia: colonia.value };
  /** The code for which the request failed. */
  let failed: string | null = null;

  const lookUp = (code: string) => {
    void loader.createAndPresentWithoutOverlay();
    return api.addressByZipCode(code).pipe(
      map(placeOf),
      catchError((failure: unknown) => of(failure === 404 ? 'zipCodeNotFound' : 'zipCodeFail')),
      finalize(() => loader.dismiss()), // also if the user leaves the page in the meantime
    );
  };

  zipCode.valueChanges
    .pipe(
      startWith(zipCode.value),
      map(digitsOf),
      distinctUntilChanged((before, code) => before === code && code !== failed),
      switchMap((code, index) => {
        place.set(null);
        // Keep the values of an address that is being edited.
        if (index > 0 && code !== failed) for (const control of [colonia, state, city]) control.setValue('');
        failed = null;
        return code.length === LENGTH ? lookUp(code) : of(null);
      }),
      takeUntilDestroyed(),
    )
    .subscribe((found) => {
      if (!found) return;
      if (typeof found === 'string') {
        zipCode.markAsTouched();
        zipCode.setErrors({ [found]: true });
        if (found === 'zipCodeFail') failed = digitsOf(zipCode.value);
        return;
      }
      const { neighbourhoods, cities } = found;
      const known = digitsOf(zipCode.value) === stored.code ? stored.colonia : '';
      const choice = neighbourhoods.find((each) => each === known || neighbourhoods.length === 1);
      if (!colonia.value && choice) correct(colonia, choice);
      correct(state, found.state);
      if (cities.length === 1) correct(city, cities[0]);
      place.set(found);
    });
  return place.asReadonly();
}

/** Counts as a change by the customer: what the form shows is what gets saved. */
export function correct(control: AbstractControl, value: string): void {
  if (control.value !== value) control.markAsDirty();
  control.setValue(value);
}

function placeOf(entries: Neighbourhood[]): PostalPlace {
  const [{ Estado, Ciudad, Municipio }] = entries;
  if (!Estado) throw new Error('The response has no state');
  return {
    neighbourhoods: entries.flatMap(({ Asentamiento }) => Asentamiento || []),
    state: Estado,
    cities: [...new Set([Ciudad || Municipio, Municipio].filter(Boolean))],
  };
}
