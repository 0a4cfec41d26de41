/*
 * Runs the look-up answers of a voucher customer and a card through `evaluarValeTarjetaKz`, and
 * checks the person that comes back and the text of any alert. `judge` derives both "given" flags
 * from whether an answer was passed.
 */
import { TestBed } from '@angular/core/testing';
import type { UserValidation } from '@services/api/records/store-credit';
import type { LoaderProvider } from '@services/foundation/loader';
import { customerNumberOperations } from './customer-numbers';

const found = { STATUS_CODE: 200, status: 1 };
const unknown = (msn: string) => ({ STATUS_CODE: 200, status: 0, Message: { msn } });

/** What comes of the look-ups of the voucher customer and the card; null for a number that wasn't given. */
function judge(voucher: object | null, card: object | null) {
  const simpleLoaderAlert = vi.fn();
  const { evaluarValeTarjetaKz } = TestBed.runInInjectionContext(() => customerNumberOperations({ simpleLoaderAlert }));
  const check = { searchCustomerKzVale: voucher, searchTarjetaClubKz: card } as UserValidation;
  const loader = {} as LoaderProvider;
  const person = evaluarValeTarjetaKz(loader, check, !!voucher, !!card, '111', '222', { firstName: 'Ana' });
  // Without a refusal the mock has no calls and `alert` is undefined, which `toEqual` treats like
  // a missing key.
  return { ...person, alert: simpleLoaderAlert.mock.calls[0]?.[2] };
}

it('takes over the numbers that hold', () => {
  const person = { firstName: 'Ana', crearUsuario: true };
  expect(judge(found, null)).toEqual({ ...person, fax1: '111', fax2: '' });
  expect(judge(null, found)).toEqual({ ...person, fax1: '', fax2: '222' });
  expect(judge(found, found)).toEqual({ ...person, fax1: '111', fax2: '222' });
  expect(judge(null, null)).toEqual({ ...person, fax1: '', fax2: '' });
});

it('says why a number does not hold', () => {
  expect(judge(unknown('sin vale'), found)).toEqual({ firstName: 'Ana', crearUsuario: false, alert: 'sin vale' });
  expect(judge(unknown('sin vale'), unknown('sin tarjeta')).alert).toBe('sin tarjeta');
  expect(judge({ STATUS_CODE: 500, ErrorMessage: { msn: 'caído' } }, null).alert).toBe('caído');
  // There is no `STATUS_CODE` here: `Number(undefined)` is NaN, not 200, so the look-up counts as
  // failed, and without an `ErrorMessage` the generic text is shown.
  expect(judge({ status: 500, error: '' }, null).alert).toBe('Ha ocurrido algo inesperado');
});
