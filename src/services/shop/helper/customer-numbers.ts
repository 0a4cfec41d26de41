import { inject } from '@angular/core';
import type { Person } from '@services/api/records/person';
import type { UserValidation } from '@services/api/records/store-credit';
import { AppConstants } from '@services/foundation/constants';
import type { LoaderProvider } from '@services/foundation/loader';
import { TranslateProvider } from '@services/foundation/translate';
import type { ErrorOperations } from './errors';

/** The numbers of store credit and club card that a person gives at sign-up or in the profile. */
export function customerNumberOperations({ simpleLoaderAlert }: Pick<ErrorOperations, 'simpleLoaderAlert'>) {
  const translate = inject(TranslateProvider);

  return {
    /**
     * Judges the look-up of the given numbers. The person comes back with the numbers that hold, and with
     * `crearUsuario` telling whether the account may be made; where not, an alert has said why.
     */
    evaluarValeTarjetaKz<T extends Partial<Person>>(
      loader: LoaderProvider,
      check: Partial<UserValidation>,
      voucherGiven: boolean,
      cardGiven: boolean,
      voucherNumber: string,
      cardNumber: string,
      person: T,
    ): T & { crearUsuario: boolean } {
      const { searchCustomerKzVale: voucher, searchTarjetaClubKz: card } = check;
      const generic = translate.instant('ha-ocurrido-algo-inesperado');
      const refuse = (text?: string) => {
        simpleLoaderAlert(loader, generic, text ?? generic);
        return { ...person, crearUsuario: false };
      };
      const failed = [voucher, card].some((found) => found && Number(found.STATUS_CODE) !== AppConstants.HTTP_OK);
      if (failed) return refuse(voucher?.ErrorMessage?.msn);

      // The card's message is the one to show when both are wrong
      if (cardGiven && Number(card?.status) !== 1) return refuse(card?.Message?.msn);
      if (voucherGiven && Number(voucher?.status) !== 1) return refuse(voucher?.Message?.msn);
      return {
        ...person,
        fax1: voucherGiven ? voucherNumber : '',
        fax2: cardGiven ? cardNumber : '',
        crearUsuario: true,
      };
    },
  };
}
