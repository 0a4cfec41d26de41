import { inject } from '@angular/core';
import { commerceErrors, getErrorKeyCommerce } from '@services/api/errors';
import { firstValueFrom, lastValueFrom, type Observable, Subject } from 'rxjs';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import type { LoaderProvider } from '@services/foundation/loader';
import type { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';

/** Dictionary settings that name the commerce server's errors for a session that is over. */
const SESSION_ERRORS = [
  'key-sesion-no-valida',
  'key-cookie-no-valida',
  'key-sesion-terminated',
  'key-user-authority',
  'key-token-expired-or-terminated',
  'key-authorization-header-failed',
];

type Fields = Record<string, unknown>;

/** Turns failures into texts, shows them, and begins a new session when the old one is over. */
export function errorOperations({ cerrarSesion }: { cerrarSesion(): Observable<null> }) {
  const alerts = inject(SimpleAlertProvider);
  const globalVars = inject(GlobalVarsProvider);
  const translate = inject(TranslateProvider);

  const listenerAlertDismiss = new Subject<void>();
  const listenerCheckError = new Subject<void>();
  /** The message while a new session begins. A second failure in that time shows the same one. */
  let farewell: string | null = null;

  const generic = () => translate.instant('ha-ocurrido-algo-inesperado');
  const textOr = (value: unknown, otherwise: string) => (typeof value === 'string' && value ? value : otherwise);

  function commerceText(failure: unknown): string {
    const texts: string[] = [];
    for (const { errorKey, errorMessage } of commerceErrors(failure)) {
      const ours = errorKey && translate.setting(`error-msj-${errorKey}`);
      if (ours && !texts.includes(ours)) texts.push(ours);
      if (errorKey && !ours && errorMessage) texts.push(errorMessage);
    }
    return texts.join(',') || generic();
  }

  /** One text for the person, whatever failed. `key` names the member of the answer that holds it, if any does. */
  function getErrorMsg(failure: unknown, key = 'mensaje'): string {
    if (typeof failure === 'string') return failure || generic();
    const { _body, name, message, status, error } = (failure ?? {}) as Fields;
    if (_body !== undefined) {
      const body = fieldsOf(_body);
      if (body && key in body) return String(body[key] ?? '');
      return textOr((body?.['errors'] as Fields[] | undefined)?.[0]?.['errorMessage'], generic());
    }
    if (name === 'TimeoutError') return translate.instant('peticion-timeout');
    if (status === 0 && !error) return translate.instant('fallo-conexion-a-internet');
    // Errors that the app itself throws are in English, for developers.
    if (failure instanceof Error) return generic();
    if (typeof message === 'string' && message) return translate.setting(message) ?? message;
    const body = fieldsOf(error);
    if (Array.isArray(body?.['errors'])) return commerceText(failure);
    if (body) return textOr(body[key], generic());
    // Markup is the error page of a proxy.
    return typeof error === 'string' && error.trimStart().startsWith('<') ? generic() : textOr(error, generic());
  }

  function isSessionOver(failure: unknown, settings = SESSION_ERRORS): boolean {
    const over = settings.map((key) => translate.setting(key));
    return getErrorKeyCommerce(failure)?.some((key) => over.includes(key)) ?? false;
  }

  function simpleAlert(title: string, subtitle: string): void {
    void alerts.accept(title, subtitle).then(() => listenerAlertDismiss.next());
  }

  function simpleLoaderAlert(loader: LoaderProvider, title: string, subtitle: string): void {
    loader.dismiss().subscribe({ complete: () => simpleAlert(title, subtitle) });
  }

  async function renewSession(loader: LoaderProvider, stack: PageStack | undefined, present: boolean, delay: number) {
    const first = farewell === null;
    const toFirstPage = async () => stack?.popToRoot().catch(() => {});
    farewell ??= translate.instant(
      globalVars.logged ? 'sesion-no-valida-favor-de-iniciar-de-nuevo' : 'la-sesion-de-invitado-ha-expirado',
    );
    if (present) void loader.createAndPresent({ content: farewell });
    else loader.setContent(farewell);
    try {
      await firstValueFrom(cerrarSesion());
      await wait(delay);
      await toFirstPage();
      await lastValueFrom(loader.dismiss());
    } catch (failure) {
      if (first) simpleLoaderAlert(loader, '', getErrorMsg(failure));
      await toFirstPage();
    } finally {
      farewell = null;
      listenerCheckError.next();
    }
  }

  return {
    /** Fires when an alert of `simpleAlert` has closed. */
    listenerAlertDismiss,
    /** Fires when `checkErrorKey` has dealt with a failure. */
    listenerCheckError,
    getErrorMsg,
    /** Whether a call failed because its session is over, by the errors that these dictionary settings name. */
    isSessionOver,

    /** Shows a message with one button. */
    simpleAlert,
    /** Closes the loader, then shows the message. */
    simpleLoaderAlert,
    /** Says that something went wrong, and what, where that is known. */
    alertFailure(failure: unknown): void {
      const text = getErrorMsg(failure);
      simpleAlert(generic(), text === generic() ? '' : text);
    },

    /**
     * Deals with a failed call. When the session is over, a guest's begins and the stack returns to its first page;
     * else the failure is shown. `present` opens a loader for it, where none stands yet; `delay` is the time to read why.
     */
    checkErrorKey(
      failure: unknown,
      loader: LoaderProvider,
      stack: PageStack | undefined,
      present = false,
      delay = 2000,
      showAlert = true,
    ): void {
      if (isSessionOver(failure)) return void renewSession(loader, stack, present, delay);
      if (showAlert) simpleLoaderAlert(loader, '', getErrorMsg(failure));
      listenerCheckError.next();
    },
  };
}

export type ErrorOperations = ReturnType<typeof errorOperations>;

/** The fields of a JSON text; null when it is none. */
function fieldsOf(text: unknown): Fields | null {
  try {
    const value: unknown = typeof text === 'string' ? JSON.parse(text) : null;
    return typeof value === 'object' ? (value as Fields | null) : null;
  } catch {
    return null;
  }
}
