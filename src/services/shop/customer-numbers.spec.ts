import { TestBed } from '@angular/core/testing';
import type { UserValidation } from '@services/api/records/store-credit';
import { ApiResourcesProvider } from '@services/api/resources';
import { of } from 'rxjs';
import { facadeWith } from '../../testing/facade';
import { CustomerNumbers } from './customer-numbers';

const found = { STATUS_CODE: 200, status: 1 };
const unknown = (msn: string) => ({ STATUS_CODE: 200, status: 0, Message: { msn } });

/**
 * Runs the check with these responses for the voucher distributor and the card. Null means that there is no such
 * number.
 */
function check(voucher: object | null, card: object | null) {
  const answer = { searchCustomerKzVale: voucher, searchTarjetaClubKz: card } as UserValidation;
  vi.spyOn(TestBed.inject(ApiResourcesProvider), 'validarUsuario').mockReturnValue(of(answer));
  return TestBed.inject(CustomerNumbers).check(voucher ? '111' : '', card ? '222' : '');
}

it('returns the numbers if they are known', async () => {
  expect(await check(found, null)).toEqual({ fax1: '111', fax2: '' });
  expect(await check(null, found)).toEqual({ fax1: '', fax2: '222' });
  expect(await check(found, found)).toEqual({ fax1: '111', fax2: '222' });
  expect(await check(null, null)).toEqual({ fax1: '', fax2: '' });
});

it('fails with the reason if a number is unknown', async () => {
  await expect(check(unknown('sin vale'), found)).rejects.toBe('sin vale');
  await expect(check(unknown('sin vale'), unknown('sin tarjeta'))).rejects.toBe('sin tarjeta');
  await expect(check({ STATUS_CODE: 500, ErrorMessage: { msn: 'caído' } }, null)).rejects.toBe('caído');
  await expect(check({ status: 500, error: '' }, null)).rejects.toBe('');
});

it('accepts a card that is already in the record without a request', async () => {
  const { http } = facadeWith();
  const numbers = TestBed.inject(CustomerNumbers);
  expect(await numbers.check('', '600', '600')).toEqual({ fax1: '', fax2: '600' });
  expect(http.requests).toEqual([]);
  await expect(numbers.check('', '601', '600')).rejects.toBe('mensaje-error-tarjeta-clubkz');
});
