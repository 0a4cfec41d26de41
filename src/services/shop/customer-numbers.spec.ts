/*
 * Checks when customer numbers are accepted and which reason is given if not. Most cases replace
 * validarUsuario with a fixed answer, so they test only how CustomerNumbers reads it.
 */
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
  // A number is passed only where there is an answer, because the status of a side without a
  // number is not looked at.
  return TestBed.inject(CustomerNumbers).check(voucher ? '111' : '', card ? '222' : '');
}

it('accepts known numbers, and fails with the reason if one is unknown', async () => {
  for (const [voucher, card] of [
    [found, null],
    [null, found],
    [found, found],
  ])
    await check(voucher, card);
  await expect(check(unknown('sin vale'), found)).rejects.toBe('sin vale');
  // With both unknown, the card's message wins because its status is tested first.
  await expect(check(unknown('sin vale'), unknown('sin tarjeta'))).rejects.toBe('sin tarjeta');
  await expect(check({ STATUS_CODE: 500, ErrorMessage: { msn: 'caído' } }, null)).rejects.toBe('caído');
  // Without a STATUS_CODE, the comparison is with NaN, so this counts as a failed lookup.
  await expect(check({ status: 500, error: '' }, null)).rejects.toBe('');
});

it('sends no request without a number', async () => {
  const { http } = facadeWith();
  const numbers = TestBed.inject(CustomerNumbers);
  await numbers.check();
  // check has no early exit of its own, so validarUsuario must answer without a request when both
  // flags are false.
  expect(http.requests).toEqual([]);
  await expect(numbers.check('', '601')).rejects.toBe('mensaje-error-tarjeta-clubkz');
});
