/*
 * Checks which text `Failures` chooses for a failure and what it passes to the alert. `setUp`
 * replaces the alert provider with a mock and gives the translations a small dictionary, so an
 * expected text comes either from that dictionary or from the failure itself.
 */
import { TestBed } from '@angular/core/testing';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { TranslateProvider } from '@services/foundation/translate';
import { Failures } from './failures';

const texts: Record<string, string> = {
  'ha-ocurrido-algo-inesperado': 'Algo falló',
  'peticion-timeout': 'Tardó demasiado',
  'fallo-conexion-a-internet': 'Sin internet',
  'error-msj-E1': 'Sin existencia',
  'sin-stock': 'No hay',
};

/**
 * `alerts` is the mock's own array of calls, so it grows as the test goes on and can be taken
 * before the first alert.
 */
function setUp() {
  const accept = vi.fn(async (..._: string[]) => {});
  TestBed.configureTestingModule({ providers: [{ provide: SimpleAlertProvider, useValue: { accept } }] });
  TestBed.inject(TranslateProvider).begin(texts);
  return { failures: TestBed.inject(Failures), alerts: accept.mock.calls };
}
/**
 * The body is a JSON text, not an object, because `Failures` parses only strings.
 */
const server = (...errors: object[]) => ({ status: 400, error: JSON.stringify({ errors }) });

// For the server's error lists, a dictionary text goes before the server's message: E1 gives `Sin
// existencia`, E2 has no entry and gives `Dos`, joined with a comma. A repeated E1 gives its text
// once, and an error without a key adds nothing, which leaves the general text.
it('finds a text for every failure', () => {
  const { failures } = setUp();
  for (const [failure, text] of [
    [{ _body: '{"mensaje":"Ya existe"}' }, 'Ya existe'],
    [{ _body: '{"errors":[{"errorMessage":"No"}]}' }, 'No'],
    [{ _body: 'x' }, 'Algo falló'],
    [{ name: 'TimeoutError', message: 'late' }, 'Tardó demasiado'],
    ['Error de conexión a internet', 'Error de conexión a internet'],
    [{ message: 'sin-stock' }, 'No hay'],
    [{ message: 'Saldo insuficiente' }, 'Saldo insuficiente'],
    [new SyntaxError("Unexpected token '<'"), 'Algo falló'],
    [server({ errorKey: 'E1' }, { errorKey: 'E2', errorMessage: 'Dos' }), 'Sin existencia,Dos'],
    [server({ errorKey: 'E1' }, { errorKey: 'E1' }), 'Sin existencia'],
    [server({ errorMessage: 'sin clave' }), 'Algo falló'],
    [{ error: '{"mensaje":"Cupón vencido"}' }, 'Cupón vencido'],
    [{ error: 'Texto del servidor' }, 'Texto del servidor'],
    [{ error: '<html><h1>502 Bad Gateway</h1></html>' }, 'Algo falló'],
    [{ status: 500, error: '' }, 'Algo falló'],
    [{ status: 0, error: '' }, 'Sin internet'],
    [null, 'Algo falló'],
    [42, 'Algo falló'],
  ] as const) {
    expect(failures.getErrorMsg(failure)).toBe(text);
  }
  expect(failures.getErrorMsg({ _body: '{"mensaje":"a","message":"b"}' }, 'message')).toBe('b');
});

// For null the reason is the general text, which is the title already, so the third alert has no
// second text.
it('shows the reason, and does not repeat the title', async () => {
  const { failures, alerts } = setUp();
  await failures.alert(server({ errorKey: 'E1' }));
  await failures.alertUnexpected(server({ errorKey: 'E1' }));
  await failures.alertUnexpected(null);
  expect(alerts).toEqual([
    ['', 'Sin existencia'],
    ['Algo falló', 'Sin existencia'],
    ['Algo falló', ''],
  ]);
});
