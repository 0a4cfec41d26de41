import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, Subject, throwError } from 'rxjs';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import type { LoaderProvider } from '@services/foundation/loader';
import type { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { errorOperations } from './errors';

const texts: Record<string, string> = {
  'ha-ocurrido-algo-inesperado': 'Algo falló',
  'peticion-timeout': 'Tardó demasiado',
  'error-msj-E1': 'Sin existencia',
  'sin-stock': 'No hay',
  'key-sesion-no-valida': 'CWXBB1010E',
  'sesion-no-valida-favor-de-iniciar-de-nuevo': 'Inicia de nuevo',
  'la-sesion-de-invitado-ha-expirado': 'Tu sesión expiró',
};

/** The errors' family beside a loader, a page stack and alerts that note what happens to them. */
function setUp(cerrarSesion = () => of(null)) {
  const events: string[] = [];
  const alerts = { accept: async (title: string, text: string) => void events.push(`alert: ${title}|${text}`) };
  TestBed.configureTestingModule({ providers: [{ provide: SimpleAlertProvider, useValue: alerts }] });
  const translate = TestBed.inject(TranslateProvider);
  // A key that isn't in `texts` comes back as it is, which is why the offline case below expects
  // `fallo-conexion-a-internet`.
  vi.spyOn(translate, 'instant').mockImplementation((key) => texts[key] ?? key);
  const errors = TestBed.runInInjectionContext(() => errorOperations({ cerrarSesion }));
  // Subscribed before any test's own listener, so "done" is already in the list when an awaited
  // `listenerCheckError` resolves.
  errors.listenerCheckError.subscribe(() => events.push('done'));
  const loader = {
    setContent: (text: string) => events.push(`loader: ${text}`),
    createAndPresent: async ({ content }: { content: string }) => void events.push(`new loader: ${content}`),
    // It has to emit a value and complete: `simpleLoaderAlert` acts on completion, and
    // `lastValueFrom` rejects when nothing was emitted.
    dismiss: () => (events.push('loader closed'), of('onUndefinedLoading')),
  } as unknown as LoaderProvider;
  const stack = { popToRoot: async () => void events.push('first page') } as unknown as PageStack;
  return { errors, events, loader, stack, globalVars: TestBed.inject(GlobalVarsProvider) };
}
/**
 * `error` is JSON text, not an object, because `getErrorMsg` parses it before it looks for
 * `errors`.
 */
const server = (...errors: object[]) => ({ status: 400, error: JSON.stringify({ errors }) });

it('finds a text for every failure', () => {
  const { getErrorMsg } = setUp().errors;
  // With E1 and E2, E1 has a text of its own and E2 falls back to the server's, giving "Sin
  // existencia,Dos"; a repeated E1 is told once.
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
    [{ status: 0, error: '' }, 'fallo-conexion-a-internet'],
    [null, 'Algo falló'],
    [42, 'Algo falló'],
  ] as const) {
    expect(getErrorMsg(failure)).toBe(text);
  }
  expect(getErrorMsg({ _body: '{"mensaje":"a","message":"b"}' }, 'message')).toBe('b');
});

it('shows an ordinary failure, also when no loader was ever there, or stays silent when asked to', async () => {
  const { errors, events, loader, stack } = setUp();
  // A Subject doesn't replay, so this must listen before the failure is handed over.
  const closed = firstValueFrom(errors.listenerAlertDismiss);
  errors.checkErrorKey(server({ errorKey: 'E1' }), loader, stack);
  await closed;
  // `splice(0)` also empties the list, so the next check sees only what the silent call adds.
  expect(events.splice(0)).toEqual(['loader closed', 'alert: |Sin existencia', 'done']);
  errors.checkErrorKey(server({ errorKey: 'E1' }), loader, stack, false, 0, false);
  expect(events).toEqual(['done']);
});

it('begins a new session when the old one is over, and leaves no loader', async () => {
  const { errors, events, loader, stack } = setUp();
  const done = firstValueFrom(errors.listenerCheckError);
  errors.checkErrorKey(server({ errorKey: 'CWXBB1010E' }), loader, stack, true);
  await done;
  expect(events).toEqual(['new loader: Tu sesión expiró', 'first page', 'loader closed', 'done']);
});

it('tells when that fails, and leaves no loader either', async () => {
  const { errors, events, loader, stack } = setUp(() => throwError(() => 'Sin conexión'));
  const done = firstValueFrom(errors.listenerCheckError);
  errors.checkErrorKey(server({ errorKey: 'CWXBB1010E' }), loader, stack);
  await done;
  const end = ['loader closed', 'alert: |Sin conexión', 'first page', 'done'];
  // The failed sign-out skips the delay and goes straight to the catch block, so the alert comes
  // before the first page.
  expect(events).toEqual(['loader: Tu sesión expiró', ...end]);
});

it('tells a member the same at the second of two failures, when he is signed out already', async () => {
  // This sign-out never answers, which keeps the first renewal pending and its message remembered
  // while the second failure comes in.
  const guest = new Subject<null>();
  const { errors, events, loader, stack, globalVars } = setUp(() => guest as never);
  globalVars.logged = true;
  errors.checkErrorKey(server({ errorKey: 'CWXBB1010E' }), loader, stack);
  // Taken afresh, the message would now be the guest's, "Tu sesión expiró"; the remembered one
  // must win.
  globalVars.logged = false;
  errors.checkErrorKey(server({ errorKey: 'CWXBB1010E' }), loader, stack);
  expect(events).toEqual(['loader: Inicia de nuevo', 'loader: Inicia de nuevo']);
});
