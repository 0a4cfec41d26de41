import { Injectable } from '@angular/core';
import type { InstallmentOption, ProtocolData } from '@services/api/records/payment';
import type { OnlineStoreSettings } from '@services/api/records/store';
import type { PaymentAttempt, WayToPay } from './way-to-pay';

/** Turns "23-12-2026" into a number that can be compared. */
const dayNumber = (date: string) => Number(date.split('-').reverse().join(''));

/**
 * The instalment plans of the store credit card, from the store's setting "code:minimum:months, …". Some have a start
 * and an end date. A store without the setting has one charge; there is no plan while the settings aren't known.
 */
export function storeCardPlans(settings: OnlineStoreSettings | null, today = new Date()): InstallmentOption[] {
  if (!settings) return [];
  const list = (text = '') => text.split(',').map((entry) => entry.trim().split(':'));
  const labels = list(settings.kzcard_msi_option_by_code);
  const now = today.getFullYear() * 10_000 + (today.getMonth() + 1) * 100 + today.getDate();
  return list(settings.kzcard_msi_schedule || '00:0:1').flatMap(([code, min, months, from, to, ...more]) => {
    const whole = months !== undefined && more.length === 0 && (from === undefined) === (to === undefined);
    if (!whole || (from && to && (now < dayNumber(from) || now > dayNumber(to)))) return [];
    const label = labels.find(([each]) => each === code)?.[1];
    const usual = months === '1' ? 'A un solo cargo' : `${months} meses sin intereses`;
    return { min: Number(min), label: label ?? usual, value: code, id: '' };
  });
}

/** The store credit card: the server takes number, code and plan with the order. */
@Injectable({ providedIn: 'root' })
export class StoreCardPayment implements WayToPay {
  async pay({ tarjetaClubCard: card }: PaymentAttempt): Promise<ProtocolData[]> {
    return [
      { name: 'txt_num', value: card!.codigoSeguridadClubkz },
      { name: 'card_num', value: card!.numeroTarjeta },
      { name: 'prom_val', value: card!.promoClubkz },
    ];
  }
}
