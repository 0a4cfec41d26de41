import { inject, Injectable } from '@angular/core';
import { Device } from '@platform/device';
import { EventBus } from '@platform/event-bus';
import { Network } from '@platform/network';
import { GlobalVarsProvider } from '@services/foundation/global-vars';

/** Event published twice a second with whether the phone is online, and the type of the connection. */
export const EVENT_CHANGE_CONNECT = 'EVENT_CHANGE_CONNECT';

/** Keeps `GlobalVarsProvider.isConnectNetwork` up to date. */
@Injectable({ providedIn: 'root' })
export class NetworkProvider {
  private readonly network = inject(Network);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly events = inject(EventBus);

  constructor() {
    void inject(Device)
      .ready()
      .then(() => this.watch());
  }

  private watch(): void {
    let type: string | undefined;
    const read = () => {
      type = this.network.type;
      // If the phone doesn't report a type, assume it is online.
      this.globalVars.isConnectNetwork = type !== 'none';
    };
    read();
    this.network.changes.subscribe(read);
    setInterval(() => this.events.publish(EVENT_CHANGE_CONNECT, this.globalVars.isConnectNetwork, type), 500);
  }
}
