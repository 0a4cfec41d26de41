/*
 * Checks `validarUsuario` in one sequence on a single facade. The order matters, because later
 * steps replace the topic request and the HTTP answer that earlier ones rely on.
 */
import { firstValueFrom, throwError } from 'rxjs';
import { failure } from '../../../testing/fake-http';
import { facadeWith } from '../../../testing/facade';

it('checks the voucher and card numbers that a user enters', async () => {
  const { http, api } = facadeWith({ 'mensaje-error-tarjeta-clubkz': 'Revisa tu tarjeta' });
  http.on('POST', 's2credit/customer-search', { status: 1 });

  expect(await firstValueFrom(api.validarUsuario(false, false))).toEqual({
    searchCustomerKzVale: null,
    searchTarjetaClubKz: null,
  });
  // With both flags off, each part is a plain null and nothing is sent.
  expect(http.requests).toHaveLength(0);

  // While statements are switched off, the card is checked only if there is no voucher number.
  expect(await firstValueFrom(api.validarUsuario(true, true, 123, '456'))).toEqual({
    searchCustomerKzVale: { status: 1 },
    searchTarjetaClubKz: { STATUS_CODE: 200, status: 1 },
  });
  await expect(firstValueFrom(api.validarUsuario(false, true, '', '456'))).rejects.toBe('Revisa tu tarjeta');

  const ask = vi.spyOn(api, 'topicRequest').mockReturnValue(throwError(() => 'No existe'));
  await expect(firstValueFrom(api.validarUsuario(false, true, '', '456'))).rejects.toBe('No existe');
  // "timeout" counts as no answer, so the translated text replaces it, whereas "No existe" above
  // comes through unchanged.
  ask.mockReturnValue(throwError(() => 'timeout'));
  await expect(firstValueFrom(api.validarUsuario(false, true, '', '456'))).rejects.toBe('Revisa tu tarjeta');

  http.on('POST', 's2credit/customer-search', failure(500));
  // The failed voucher search arrives as a normal value, so this resolves instead of rejecting.
  const { searchCustomerKzVale } = await firstValueFrom(api.validarUsuario(true, false, 123));
  expect(searchCustomerKzVale).toMatchObject({ status: 500 });
});
