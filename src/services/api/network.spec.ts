import { TestBed } from '@angular/core/testing';
import { EventBus } from '@platform/event-bus';
import { phone } from '@platform/phone';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { EVENT_CHANGE_CONNECT, NetworkProvider } from './network';

describe('the network watcher', () => {
  afterEach(() => {
    vi.useRealTimers();
    phone.online.set(true);
  });

  it('tells twice a second how the connection is, however often it changed', async () => {
    vi.useFakeTimers({ toFake: ['setInterval'] });
    const globalVars = TestBed.inject(GlobalVarsProvider);
    const told: unknown[][] = [];
    TestBed.inject(EventBus)
      .on(EVENT_CHANGE_CONNECT)
      .subscribe((args) => told.push(args));
    phone.online.set(false);
    TestBed.inject(NetworkProvider);
    await Promise.resolve();
    expect(globalVars.isConnectNetwork).toBe(false);

    for (let change = 0; change < 11; change++) {
      phone.online.set(change % 2 === 0);
      TestBed.tick();
    }
    expect(globalVars.isConnectNetwork).toBe(true);
    vi.advanceTimersByTime(1000);
    expect(told).toEqual([
      [true, 'wifi'],
      [true, 'wifi'],
    ]);
  });
});
