import { inject, Injectable } from '@angular/core';
import { DeepLinks } from '@platform/browser';
import { filter, map, type Observable } from 'rxjs';

/** The links by which a payment page outside the app sends the customer back. Listen only while an attempt is open. */
@Injectable({ providedIn: 'root' })
export class ReturnLinks {
  private readonly deepLinks = inject(DeepLinks);

  /** How that gateway says the payment went; other gateways' links pass by. */
  of(gateway: string): Observable<string> {
    return this.deepLinks.links.pipe(
      map(queryOf),
      filter((query) => query.get('action') === 'regresarApp' && query.get('pasarela') === gateway),
      map((query) => query.get('status') ?? ''),
    );
  }
}

export const queryOf = (address: string) => new URLSearchParams(address.split('?')[1]);
