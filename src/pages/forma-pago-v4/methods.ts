import type { Type } from '@angular/core';
import type { WayName } from '@services/payments/ways';
import { BankCardMethodComponent } from '@ui-kit/components/payment-methods/bank-card-method.component';
import { CashMethodComponent } from '@ui-kit/components/payment-methods/cash-method.component';
import { MercadoPagoMethodComponent } from '@ui-kit/components/payment-methods/mercado-pago-method.component';
import { PayPalMethodComponent } from '@ui-kit/components/payment-methods/paypal-method.component';
import { PayPalPlusMethodComponent } from '@ui-kit/components/payment-methods/paypal-plus-method.component';
import { StoreCardMethodComponent } from '@ui-kit/components/payment-methods/store-card-method.component';
import { VoucherMethodComponent } from '@ui-kit/components/payment-methods/voucher-method.component';
import { PayInStorePictureComponent } from './pay-in-store-picture.component';

interface Method {
  /** Dictionary keys of its heading and of its logo's address. */
  title?: string;
  logo?: string;
  /** The method's form, the same as on the current payment page. */
  form: Type<unknown> | null;
  /** It stays chosen when the customer returns from the summary. */
  stays?: true;
  /** The page does not mention required fields for it. */
  withoutNote?: true;
}

/**
 * The methods of this page. The first PayPal method is missing on purpose: it would place the order without a payment.
 */
export const methods: Partial<Record<WayName, Method>> = {
  banamexevo: {
    title: 'hasta-x-mesas-sin-intereses-banamexevo',
    logo: 'logo-banamexevo-url',
    form: BankCardMethodComponent,
    stays: true,
  },
  banamex: {
    title: 'paga-con-tu-tarjeta-banamex',
    logo: 'url-metodos-pago-banamexevo-logo',
    form: null,
    withoutNote: true,
  },
  mercadopago: { logo: 'url-metodos-pago-mercadopago-logo', form: MercadoPagoMethodComponent, stays: true },
  mercadopagomsi: { logo: 'url-metodos-pago-mercadopago-logo', form: MercadoPagoMethodComponent, stays: true },
  paypalexpress: {
    title: 'paga-con-paypal',
    logo: 'url-metodos-pago-paypalexpress-logo',
    form: PayPalMethodComponent,
    withoutNote: true,
  },
  paypalplus: { form: PayPalPlusMethodComponent },
  efectivo: {
    title: 'paga-con-efectivo',
    logo: 'url-metodos-pago-efectivo-logo',
    form: CashMethodComponent,
    withoutNote: true,
  },
  kzvaleelectronico: {
    title: 'paga-con-kzvaleelectronico',
    logo: 'url-metodos-pago-kz-logo',
    form: VoucherMethodComponent,
  },
  tarjetaclub: { form: StoreCardMethodComponent, stays: true },
  pagoentienda: { title: 'paga-con-kzvale', form: PayInStorePictureComponent },
  clubkzpuntos: { form: null, stays: true },
};
