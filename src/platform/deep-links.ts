import { Injectable } from '@angular/core';
import { phone } from './phone';

/** Links with the app's own scheme, which the phone opens in the app. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  readonly links = phone.links.asObservable();
}
