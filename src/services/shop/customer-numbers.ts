import { inject, Injectable } from '@angular/core';
import { FormControl, Validators } from '@angular/forms';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { firstValueFrom, timeout } from 'rxjs';

export type CustomerNumberControls = ReturnType<typeof customerNumberControls>;

/** The form controls for `<customer-number-fields>`. */
export const customerNumberControls = () => ({
  /** The number of the store card. */
  tarjetaClubKz: new FormControl('', { nonNullable: true, validators: Validators.minLength(16) }),
  /** The number of a voucher distributor. Only enabled, and then required, for customers who say that they are one. */
  numeroClienteKzVale: new FormControl(
    { value: '', disabled: true },
    { nonNullable: true, validators: Validators.required },
  ),
});

/** Checks the numbers that customers have as voucher distributors or as holders of the store card. */
@Injectable({ providedIn: 'root' })
export class CustomerNumbers {
  private readonly api = inject(ApiResourcesProvider);
  private readonly longest = inject(AppConfigProvider).env.time.outRequest;

  /** Fails with the reason if a number is unknown. Without a number, there is nothing to check. */
  async check(voucher = '', card = ''): Promise<void> {
    const lookUp = this.api.validarUsuario(!!voucher, !!card, voucher, card).pipe(timeout(this.longest));
    const { searchCustomerKzVale: customer, searchTarjetaClubKz: holder } = await firstValueFrom(lookUp);
    const failed = [customer, holder].some((found) => found && Number(found.STATUS_CODE) !== AppConstants.HTTP_OK);
    if (failed) throw customer?.ErrorMessage?.msn ?? '';
    // If both are unknown, show the message about the card.
    if (card && Number(holder?.status) !== 1) throw holder?.Message?.msn ?? '';
    if (voucher && Number(customer?.status) !== 1) throw customer?.Message?.msn ?? '';
  }
}
