/*
 * Checks that `NetworkProvider` updates the global connection state on changes, but publishes it
 * at a fixed pace.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '@platform/event-bus';
import { phone } from '@platform/phone';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { EVENT_CHANGE_CONNECT, NetworkProvider } from './network';

describe('the network watcher', () => {
  it('publishes the connection state twice a second, however often it changes', async () => {
    // Only `setInterval` is faked, so promises still settle normally.
    vi.useFakeTimers({ toFake: ['setInterval'] });
    const globalVars = TestBed.inject(GlobalVarsProvider);
    const published: unknown[][] = [];
    TestBed.inject(EventBus)
      .on(EVENT_CHANGE_CONNECT)
      .subscribe((args) => published.push(args));
    phone.online.set(false);
    TestBed.inject(NetworkProvider);
    await Promise.resolve();
    expect(globalVars.isConnectNetwork).toBe(false);

    // Eleven changes, numbered 0 to 10, end on an even number and so leave the phone online.
    for (let change = 0; change < 11; change++) {
      phone.online.set(change % 2 === 0);
      TestBed.tick();
    }
    expect(globalVars.isConnectNetwork).toBe(true);
    vi.advanceTimersByTime(1000);
    // One second gives two events, none of them caused by the single changes.
    expect(published).toEqual([
      [true, 'wifi'],
      [true, 'wifi'],
    ]);
  });
});
