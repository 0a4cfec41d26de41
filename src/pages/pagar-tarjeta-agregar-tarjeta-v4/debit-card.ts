import type { AbstractControl, ValidationErrors, ValidatorFn } from '@angular/forms';
import type { CardPrefixes } from '@services/api/records/store-credit';
import { luhnCheckCreditCard } from '@services/foundation/values';

const PREFIX = 6;

/** Accepts only the debit cards that can be used to pay off the store card. Their prefixes may be loaded later. */
export function participatingDebitCard(prefixes: () => CardPrefixes['data']): ValidatorFn {
  return ({ value }: AbstractControl<string>): ValidationErrors | null => {
    if (value.length !== 16) return null;
    if (!luhnCheckCreditCard(value)) return { invalidCardNumber: 'numero-tarjeta-invalida' };
    const accepted = (prefixes() ?? []).some(
      ({ Bin, Activo, Tipo }) => String(Bin) === value.slice(0, PREFIX) && Activo && Tipo === 'd',
    );
    return accepted ? null : { invalidDebitCardNumber: 'numero-tarjeta-debito-invalida' };
  };
}
