import type { Type } from '@angular/core';
import type { WayName } from '@services/payments/ways';
import { CashMethodComponent } from './methods/cash-method.component';

/** A card of the payment page. */
export interface MethodCard {
  name: WayName;
  /** Dictionary keys of a line below the name and of the logos' addresses. */
  description: string;
  logos: string[];
  /** What the method needs from the person. It makes itself known to `PaymentChoice` as its section. */
  body: Type<unknown>;
}

/** In the order in which they are shown. A method is added or taken out here and in `services/payments/ways.ts`. */
export const methodCards: MethodCard[] = [
  {
    name: 'efectivo',
    description: 'paga-cualquier-tienda-oxxo-bbva',
    logos: ['url-metodos-pago-efectivo-logo'],
    body: CashMethodComponent,
  },
];
