import { inject, Injectable } from '@angular/core';
import { commerceErrors } from '@services/api/errors';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { TranslateProvider } from '@services/foundation/translate';

type Fields = Record<string, unknown>;

/** Tells the user why something failed. */
@Injectable({ providedIn: 'root' })
export class Failures {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly translate = inject(TranslateProvider);

  /** Shows the reason in an alert. Resolves when the user has closed it. */
  async alert(failure: unknown): Promise<void> {
    await this.alerts.accept('', this.getErrorMsg(failure));
  }

  /** Like `alert`, with a title which says that something unexpected has happened. */
  async alertUnexpected(failure: unknown): Promise<void> {
    const [title, text] = [this.generic(), this.getErrorMsg(failure)];
    await this.alerts.accept(title, text === title ? '' : text);
  }

  /**
   * Returns a text for the user, for any kind of failure. `key` is the field of the server's response that may contain
   * it.
   */
  getErrorMsg(failure: unknown, key = 'mensaje'): string {
    if (typeof failure === 'string') return failure || this.generic();
    const { _body, name, message, status, error } = (failure ?? {}) as Fields;
    if (_body !== undefined) {
      const body = fieldsOf(_body);
      if (body && key in body) return String(body[key] ?? '');
      return this.textOf((body?.['errors'] as Fields[] | undefined)?.[0]?.['errorMessage']);
    }
    if (name === 'TimeoutError') return this.translate.instant('peticion-timeout');
    if (status === 0 && !error) return this.translate.instant('fallo-conexion-a-internet');
    // Errors of type `Error` come from the app's own code. Their messages are in English, for developers.
    if (failure instanceof Error) return this.generic();
    if (typeof message === 'string' && message) return this.translate.setting(message) ?? message;
    const body = fieldsOf(error);
    if (Array.isArray(body?.['errors'])) return this.commerceText(failure);
    if (body) return this.textOf(body[key]);
    // HTML is the error page of a proxy.
    return typeof error === 'string' && error.trimStart().startsWith('<') ? this.generic() : this.textOf(error);
  }

  private commerceText(failure: unknown): string {
    const texts: string[] = [];
    for (const { errorKey, errorMessage } of commerceErrors(failure)) {
      const ours = errorKey && this.translate.setting(`error-msj-${errorKey}`);
      if (ours && !texts.includes(ours)) texts.push(ours);
      if (errorKey && !ours && errorMessage) texts.push(errorMessage);
    }
    return texts.join(',') || this.generic();
  }

  private textOf(value: unknown): string {
    return typeof value === 'string' && value ? value : this.generic();
  }
  private generic(): string {
    return this.translate.instant('ha-ocurrido-algo-inesperado');
  }
}

/** Returns the fields of a JSON text, or null if it isn't JSON. */
function fieldsOf(text: unknown): Fields | null {
  try {
    const value: unknown = typeof text === 'string' ? JSON.parse(text) : null;
    return typeof value === 'object' ? (value as Fields | null) : null;
  } catch {
    return null;
  }
}
