import { TestBed } from '@angular/core/testing';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PendingPayoffs } from './pending-payoffs';

const begin = async (amount: number, owed: number | string, userId = '5') =>
  TestBed.inject(PendingPayoffs).begin(userId, amount, owed);
const end = async (amount: number, paid: boolean) => TestBed.inject(PendingPayoffs).end('5', amount, paid);

/** The payments that a customer is told of with this balance: those that have arrived, and those that are pending. */
async function told(SaldoActual?: number, userId = '5'): Promise<string[]> {
  TestBed.inject(GlobalVarsProvider).person = { userId };
  const { arrived, pending } = await TestBed.inject(PendingPayoffs).check({ STATUS_CODE: 200, SaldoActual });
  return [arrived, pending].map((text) => (text.match(/\$\d+/g) ?? []).join());
}

it('tells only the customer who paid, until the statement shows the payment', async () => {
  await begin(3.3, '1000.40');
  await begin(50, 700, '6');
  for (const balance of [undefined, 1000.4, 1200]) expect(await told(balance)).toEqual(['', '$3']);
  expect(await told(997.1)).toEqual(['$3', '']);
  expect(await told(997.1)).toEqual(['', '']);
  expect(await told(700, '6')).toEqual(['', '$50']);
});

describe('while a payment of $300 is pending', () => {
  beforeEach(() => begin(300, 1000));

  it.each([
    ['is refused', false, 1000, 700],
    ['succeeds', true, 700, 400],
  ])('a second one %s', async (_, paid, before, after) => {
    await begin(300, 1000);
    await end(300, paid);
    expect(await told(before)).toEqual(['', '$300']);
    expect(await told(after)).toEqual(['$300', '']);
  });

  it('one that was paid before it, and is booked only now, does not end the warning', async () => {
    await end(300, true);
    await begin(300, 1000);
    expect(await told(1000)).toEqual(['', '$300']);
    expect(await told(700)).toEqual(['', '$300']);
    expect(await told(400)).toEqual(['$300', '']);
  });

  it.each([
    ['neither', 1200, ['', '$300,$200']],
    ['the first', 900, ['$300', '$200']],
    ['the second', 1000, ['$200', '$300']],
    ['both', 700, ['$300,$200', '']],
  ])('a second one is pending too, and the statement shows %s', async (_, balance, notes) => {
    await begin(200, 1200);
    expect(await told(balance)).toEqual(notes);
    expect(await told(700)).toEqual([notes[1], '']);
  });

  it('one that was paid before it, and is in a balance with a new purchase, does not keep the warning', async () => {
    await end(300, true);
    expect(await told(750)).toEqual(['', '']);
    await begin(300, 750);
    expect(await told(450)).toEqual(['$300', '']);
  });

  it('the warning ends after two weeks, when the bank shows whether it was charged', async () => {
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 15 * 24 * 60 * 60 * 1000 });
    expect(await told(1000)).toEqual(['', '']);
  });
});
