/*
 * Logs the call and opens a tel: address, with characters such as # encoded.
 */
import { Injectable } from '@angular/core';
import { phone } from './phone';

@Injectable({ providedIn: 'root' })
export class Dialer {
  call(number: string): void {
    phone.note('dialer', 'call', number);
    location.href = `tel:${encodeURIComponent(number)}`;
  }
}
