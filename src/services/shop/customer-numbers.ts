import { inject, Injectable } from '@angular/core';
import { ApiResourcesProvider } from '@services/api/resources';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { LoaderProvider } from '@services/foundation/loader';
import { firstValueFrom, timeout } from 'rxjs';
import { HelperProvider } from './helper';

/** The numbers under which a customer is known elsewhere: as a voucher distributor, and as a holder of the store card. */
@Injectable({ providedIn: 'root' })
export class CustomerNumbers {
  private readonly api = inject(ApiResourcesProvider);
  private readonly helper = inject(HelperProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly longest = inject(AppConfigProvider).env.time.outRequest;

  /**
   * Answers them as the person's record holds them, an empty text for none; null when one doesn't hold, which has been
   * said. A card that the record has already isn't looked up again.
   */
  async check(voucher: string, card: string, knownCard?: string): Promise<{ fax1?: string; fax2?: string } | null> {
    const isNew = !!card && card !== knownCard;
    const check = await firstValueFrom(
      this.api.validarUsuario(!!voucher, isNew, voucher, card).pipe(timeout(this.longest)),
    );
    if (card && !isNew) check.searchTarjetaClubKz = { STATUS_CODE: AppConstants.HTTP_OK, status: 1 };
    const given = [!!voucher, !!card, voucher, card] as const;
    const { crearUsuario, ...numbers } = this.helper.evaluarValeTarjetaKz(this.loader, check, ...given, {});
    return crearUsuario ? numbers : null;
  }
}
