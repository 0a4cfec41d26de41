import { inject, Injectable, Injector, type Type } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';
import { CashPayment } from './cash';
import type { WayToPay } from './way-to-pay';

/** The methods as the dictionary names them, in "payMethodId-…"; those without a class need no step of their own. */
const ways = {
  efectivo: CashPayment,
  pagoentienda: null,
  clubkzpuntos: null,
} satisfies Record<string, Type<WayToPay> | null>;

export type WayName = keyof typeof ways;

/** Every way to pay, by the name that the commerce server has for it. */
@Injectable({ providedIn: 'root' })
export class WaysToPay {
  private readonly injector = inject(Injector);
  private readonly translate = inject(TranslateProvider);

  idOf(name: WayName): string {
    return this.translate.instant(`payMethodId-${name}`);
  }

  /** What the method does beside writing its payment line; null for one that this app doesn't know. */
  of(id: string): WayToPay | null {
    const name = (Object.keys(ways) as WayName[]).find((each) => this.idOf(each) === id);
    if (!name) return null;
    const way: Type<WayToPay> | null = ways[name];
    return way ? this.injector.get(way) : {};
  }
}
