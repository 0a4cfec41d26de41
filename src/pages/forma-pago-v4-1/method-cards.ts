import type { Type } from '@angular/core';
import type { WayName } from '@services/payments/ways';
import { AplazoMethodComponent } from '@ui-kit/components/payment-methods/aplazo-method.component';
import { BankCardMethodComponent } from '@ui-kit/components/payment-methods/bank-card-method.component';
import { CashMethodComponent } from '@ui-kit/components/payment-methods/cash-method.component';
import { MercadoPagoMethodComponent } from '@ui-kit/components/payment-methods/mercado-pago-method.component';
import { PayPalMethodComponent } from '@ui-kit/components/payment-methods/paypal-method.component';

/** A card of the payment page. */
export interface MethodCard {
  name: WayName;
  /** The dictionary keys of a line below the name, and of the logos' addresses. */
  description: string;
  logos: string[];
  /** The store settings in the description, with the dictionary key of the value to show until they have loaded. */
  settings?: Record<string, string>;
  /** The method needs the phone's browser view, which not every phone has. */
  browserView?: boolean;
  /** The method's form. It sets itself as `PaymentChoice.section`. */
  form: Type<unknown>;
}

/**
 * In the order in which they are shown. A method is added or taken out here, in `services/payments/ways.ts` and, for the
 * sandbox, in its `data/payment-methods.ts`.
 */
export const methodCards: MethodCard[] = [
  {
    name: 'banamexevo',
    description: 'hasta-x-msi-banamexevo',
    logos: ['url-metodos-pago-banamexevo-logo'],
    form: BankCardMethodComponent,
  },
  {
    name: 'mercadopagomsi',
    description: 'paga-seguro-no-necesitas-cuenta',
    logos: ['url-metodos-pago-mercadopago-logo', 'url-metodos-pago-banamexevo-logo'],
    form: MercadoPagoMethodComponent,
  },
  {
    name: 'paypalexpress',
    description: 'hasta-x-msi-monto-minimo-x-paypal',
    logos: ['url-metodos-pago-paypalexpress-logo'],
    form: PayPalMethodComponent,
  },
  {
    name: 'aplazo',
    description: 'paga-en-x-plazos-aplazo',
    settings: { numeroDePlazosAplazo: 'numero-aplazos-aplazo' },
    browserView: true,
    logos: ['url-metodos-pago-aplazo-logo'],
    form: AplazoMethodComponent,
  },
  {
    name: 'efectivo',
    description: 'paga-cualquier-tienda-oxxo-bbva',
    logos: ['url-metodos-pago-efectivo-logo'],
    form: CashMethodComponent,
  },
];
