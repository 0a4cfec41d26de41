import { inject, Injectable, Injector, type Type } from '@angular/core';
import type { Order } from '@services/api/records/cart';
import { TranslateProvider } from '@services/foundation/translate';
import { AplazoPayment } from './aplazo';
import { BanamexPayment } from './banamex';
import { BanamexEvoPayment } from './banamexevo';
import { MercadoPagoPayment } from './mercadopago';
import { PayPalPayment } from './paypal';
import { PayPalPlusPayment } from './paypal-plus';
import { StoreCardPayment } from './store-card';
import { VoucherPayment } from './voucher';
import type { WayToPay } from './way-to-pay';

interface Entry {
  /** Missing if the method only needs its payment line. */
  gateway?: Type<WayToPay>;
  /** What the confirmation shows: the dictionary keys of a heading and of a logo's address. */
  receipt?: { title: string; logo: string };
  /** The customer pays at a till, after the order is placed. */
  later?: boolean;
}

const bankCard = { title: 'pago-con-banamex', logo: 'url-metodos-pago-banamexevo-logo' };
const mercadoPago = { title: 'pago-con-mercadopago', logo: 'url-metodos-pago-mercadopago-logo' };
const payPal = { title: 'pago-con-paypal', logo: 'url-metodos-pago-paypalexpress-logo' };

/** Every way to pay, as the dictionary names it in "payMethodId-…". */
const entries = {
  banamex: { gateway: BanamexPayment, receipt: bankCard },
  banamexevo: { gateway: BanamexEvoPayment, receipt: bankCard },
  efectivo: { later: true },
  mercadopago: { gateway: MercadoPagoPayment, receipt: mercadoPago },
  mercadopagomsi: { gateway: MercadoPagoPayment, receipt: mercadoPago },
  paypalexpress: { gateway: PayPalPayment, receipt: payPal },
  paypalplus: { gateway: PayPalPlusPayment, receipt: payPal },
  aplazo: {
    gateway: AplazoPayment,
    receipt: { title: 'pago-con-aplazo', logo: 'url-metodos-pago-aplazo-logo' },
  },
  tarjetaclub: { gateway: StoreCardPayment },
  kzvaleelectronico: {
    gateway: VoucherPayment,
    receipt: { title: 'pago-con-kzvaleelectronico', logo: 'url-metodos-pago-kz-logo' },
  },
  pagoentienda: { later: true },
  clubkzpuntos: {},
} satisfies Record<string, Entry>;

export type WayName = keyof typeof entries;

/** The ways to pay by the names that the commerce server has for them. */
@Injectable({ providedIn: 'root' })
export class WaysToPay {
  private readonly injector = inject(Injector);
  private readonly translate = inject(TranslateProvider);

  idOf(name: WayName): string {
    return this.translate.instant(`payMethodId-${name}`);
  }

  /** Undefined if the app doesn't know the method. */
  nameOf(id: string): WayName | undefined {
    return (Object.keys(entries) as WayName[]).find((name) => this.idOf(name) === id);
  }

  /** Null if the app doesn't know the method. */
  gatewayOf(id: string): WayToPay | null {
    const entry = this.entryOf(id);
    return entry && (entry.gateway ? this.injector.get(entry.gateway) : {});
  }

  /** The points that pay for a part of the order have no receipt. */
  receiptOf({ paymentInstruction: lines = [] }: Order): Entry['receipt'] {
    return lines.map(({ payMethodId }) => this.entryOf(payMethodId)?.receipt).find(Boolean);
  }

  /** Whether a placed order is paid already. */
  isPaid({ paymentInstruction: lines = [] }: Order): boolean {
    return !lines.some(({ payMethodId }) => this.entryOf(payMethodId)?.later);
  }

  private entryOf(id: string): Entry | null {
    const name = this.nameOf(id);
    return name ? entries[name] : null;
  }
}
