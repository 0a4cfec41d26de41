import { Injectable } from '@angular/core';

/** The app's log. Its receiver is not connected yet, so entries go nowhere. */
@Injectable({ providedIn: 'root' })
export class LogProvider {
  info(_tag: string, ..._values: unknown[]): void {}
  warn(_tag: string, ..._values: unknown[]): void {}
  error(_tag: string, ..._values: unknown[]): void {}
  fatal(_tag: string, ..._values: unknown[]): void {}
}
