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

/** The numbers under which a customer is known elsewhere: as a voucher distributor, and as a holder of the store card. */
@Injectable({ providedIn: 'root' })
export class CustomerNumbers {
  private readonly api = inject(ApiResourcesProvider);
  private readonly longest = inject(AppConfigProvider).env.time.outRequest;

  /**
   * Returns them as the person's record holds them, an empty text for none. Fails with the reason when one isn't known.
   * A card that the record has already isn't looked up again.
   */
  async check(voucher: string, card: string, knownCard?: string): Promise<{ fax1: string; fax2: string }> {
    const newCard = !!card && card !== knownCard;
    const lookUp = this.api.validarUsuario(!!voucher, newCard, voucher, card).pipe(timeout(this.longest));
    const { searchCustomerKzVale: customer, searchTarjetaClubKz: holder } = await firstValueFrom(lookUp);
    const failed = [customer, holder].some((found) => found && Number(found.STATUS_CODE) !== AppConstants.HTTP_OK);
    if (failed) throw customer?.ErrorMessage?.msn ?? '';
    // When neither is known, the card's message is the one to show.
    if (newCard && Number(holder?.status) !== 1) throw holder?.Message?.msn ?? '';
    if (voucher && Number(customer?.status) !== 1) throw customer?.Message?.msn ?? '';
    return { fax1: voucher, fax2: card };
  }
}
