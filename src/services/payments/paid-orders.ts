import { inject, Injectable } from '@angular/core';
import { KeyValueStorage } from '@platform/key-value-storage';

const RECORD = 'paid-orders';

interface PaidOrder {
  method: string;
  cents: number;
  /** Under which the gateway's servers know the payment. */
  reference?: string;
}

/**
 * What has been paid for without the order being placed yet. The phone keeps it, as the app may end in between: another
 * try takes no money again.
 */
@Injectable({ providedIn: 'root' })
export class PaidOrders {
  private readonly storage = inject(KeyValueStorage);
  private readonly paid = this.storage.get<Record<string, PaidOrder>>(RECORD).then(
    (kept) => kept ?? {},
    () => ({}) as Record<string, PaidOrder>,
  );

  async find(orderId: string): Promise<PaidOrder | undefined> {
    return (await this.paid)[orderId];
  }
  async add(orderId: string, order: PaidOrder): Promise<void> {
    (await this.paid)[orderId] = order;
    await this.store();
  }
  async remove(orderId: string): Promise<void> {
    const paid = await this.paid;
    if (!(orderId in paid)) return;
    delete paid[orderId];
    await this.store();
  }

  private async store(): Promise<void> {
    await this.storage.set(RECORD, await this.paid).catch(() => undefined);
  }
}
