/*
 * Checks how the card calls turn commerce responses into scenario numbers, and which failures
 * still reach the caller. A table runs linking, unlinking and validating through one test body. A
 * second test covers errors without a scenario and successful responses that report a refusal.
 */
import { firstValueFrom } from 'rxjs';
import { failure } from '../../../testing/fake-http';
import { facadeWith } from '../../../testing/facade';

/**
 * The extra arguments become the list `errorParameters`. A 2 given here comes back as `reintentos`
 * in `wrongCredentials`.
 */
const refused = (errorKey: string, ...errorParameters: unknown[]) => failure(400, [{ errorKey, errorParameters }]);
const wrongCredentials = {
  backendResponse: { escenario: 1, reintentos: 2, descEscenario: 'Correo o contraseña incorrectas' },
};

// A response without the success flag passes through unchanged, as the row with scenario 9 shows.
it.each([
  ['link', { linked: true }, { backendResponse: { escenario: 4 } }],
  ['link', { backendResponse: { escenario: 9 } }, { backendResponse: { escenario: 9 } }],
  ['link', refused('ERR_LOYALTY_WRONG_CREDENTIALS', 2), wrongCredentials],
  ['unlink', { unlinked: true }, { backendResponse: { escenario: 4 } }],
  ['unlink', refused('ERR_LOYALTY_WRONG_CREDENTIALS', 2), wrongCredentials],
  ['validate', { isValid: true }, { backendResponse: { escenario: 5 } }],
  ['validate', refused('ERR_LOYALTY_CARD_NOT_FOUND'), { backendResponse: { escenario: 4 } }],
  ['validate', refused('ERR_LOYALTY_ONLY_REDEEM_CARD'), { backendResponse: { escenario: 3 } }],
  ['validate', refused('ERR_LOYALTY_CARD_IN_USE'), { backendResponse: { escenario: 7 } }],
] as const)('%s a card: turns the response %o into %o', async (action, answer, expected) => {
  const { http, api } = facadeWith();
  // Registered for both methods, so the table needn't say which one an action uses.
  http.on('POST', `/card/${action}`, answer).on('GET', `/card/${action}`, answer);
  // These are functions so that only the action of the current row sends a request.
  const calls = {
    link: () => api.clubkzPuntosGetBalanceWeb('a@b.mx', 'secret', '1234'),
    unlink: () => api.clubkzPuntosDeleteCard('a@b.mx', 'secret', 1),
    validate: () => api.clubkzPuntosRegistrateCard('1234'),
  };
  expect(await firstValueFrom(calls[action]())).toEqual(expected);
});

it('passes all other errors on', async () => {
  const { http, api } = facadeWith();
  http
    .on('POST', '/card/link', refused('ERR_OTHER'))
    .on('POST', '/send-code', { sent: false, data: { message: 'Espera un minuto' } })
    .on('POST', '/activate-card', { code: 0, data: 'Ya eres socio' });
  await expect(firstValueFrom(api.clubkzPuntosGetBalanceWeb('a', 'b', 'c'))).rejects.toMatchObject({ status: 400 });
  await expect(firstValueFrom(api.sendOTPClubkzRewards('55'))).rejects.toBe('Espera un minuto');
  // The code 0 isn't 1, so `data` itself becomes the error.
  await expect(firstValueFrom(api.registroClubkzRewards({} as never))).rejects.toBe('Ya eres socio');
});
