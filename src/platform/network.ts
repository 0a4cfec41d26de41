/*
 * Passes the browser's online and offline events to the phone's online signal, from which both
 * changes and type are derived.
 */
import { Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { phone } from './phone';

@Injectable({ providedIn: 'root' })
export class Network {
  readonly changes = toObservable(phone.online);

  constructor() {
    globalThis.addEventListener?.('online', () => phone.online.set(true));
    globalThis.addEventListener?.('offline', () => phone.online.set(false));
  }

  get type(): 'wifi' | 'none' {
    return phone.online() ? 'wifi' : 'none';
  }
}
