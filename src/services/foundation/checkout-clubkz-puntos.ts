import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

/** The payment step tells the points box of the checkout that the chosen points must be cleared. */
@Injectable({ providedIn: 'root' })
export class CheckoutClubkzPuntosProvider {
  readonly reset = new Subject<void>();

  setReset(): void {
    this.reset.next();
  }
}
