/*
 * Follows one stored payment of 0.30 against an owed 1000.40 through several checks.
 */
import { TestBed } from '@angular/core/testing';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LastPayoff } from './last-payoff';

it('tells only the customer who paid, until the statement shows the payment', async () => {
  const payoff = TestBed.inject(LastPayoff);
  const globalVars = TestBed.inject(GlobalVarsProvider);
  const check = (SaldoActual?: number) => payoff.check({ STATUS_CODE: 200, SaldoActual });
  await payoff.keep({ userId: '5', amount: 0.3, owed: '1000.40' });

  globalVars.person = { userId: '6' };
  expect(await check(1000.1)).toBeNull();
  globalVars.person = { userId: '5' };
  // An unknown, an unchanged and a higher balance all leave the payment unconfirmed. Only 1000.10
  // fits, since 100040 - 100010 = 30 cents.
  for (const balance of [undefined, 1000.4, 1200]) expect(await check(balance)).toMatchObject({ arrived: false });
  expect(await check(1000.1)).toMatchObject({ arrived: true });
  // The arrival was told just before, which removed the record.
  expect(await check(1000.1)).toBeNull();
});
