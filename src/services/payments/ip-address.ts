import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { startWith } from 'rxjs';
import { settings } from '../../settings';

const TIMEOUT_MS = 15_000;

/**
 * Keeps the phone's public address for payments in cash, and looks it up again whenever the app comes back. Nothing in
 * the app reads it.
 */
@Injectable({ providedIn: 'root' })
export class PayuPaymentProvider {
  ipAddress: { ip?: string } = {};

  private readonly device = inject(Device);

  constructor() {
    this.device.resume.pipe(startWith(undefined)).subscribe(() => void this.lookUp());
  }

  private async lookUp(): Promise<void> {
    try {
      await this.device.ready();
      const answer = await fetch(`${settings.ipLookup}?format=json`, { signal: AbortSignal.timeout(TIMEOUT_MS) });
      if (!answer.ok) throw new Error(`${answer.status}`);
      this.ipAddress = await answer.json();
    } catch {
      this.ipAddress.ip = '127.0.0.1';
    }
  }
}
