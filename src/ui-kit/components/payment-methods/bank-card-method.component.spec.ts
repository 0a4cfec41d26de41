import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CardGateway } from '@platform/card-gateway';
import { BanamexEvoPayment } from '@services/payments/banamexevo';
import { PaymentChoice } from '@services/payments/payment-choice';
import { facadeWith } from '../../../testing/facade';
import { failure } from '../../../testing/fake-http';
import { type PickerItem, Pickers } from '../picker/pickers';
import { BankCardMethodComponent } from './bank-card-method.component';

let picked: PickerItem | undefined;

@Component({
  imports: [BankCardMethodComponent],
  providers: [PaymentChoice, { provide: Pickers, useValue: { fromList: async () => picked } }],
  template: `<bank-card-method />`,
})
class PaymentPage {
  readonly choice = inject(PaymentChoice);
}

it("starts the card gateway as soon as the store's settings are there, and at the latest for the card", async () => {
  const { http } = facadeWith();
  const gateway = TestBed.inject(CardGateway);
  const init = vi.spyOn(gateway, 'init');
  const updateSession = vi.spyOn(gateway, 'updateSession').mockResolvedValue(true);
  http.on('POST', 'banamex/session', { session: { id: 'S1' } });
  http.on('GET', 'online_store', failure(500));
  const page = TestBed.createComponent(PaymentPage);
  const { choice } = page.componentInstance;
  await choice.load().catch(() => undefined);
  await page.whenStable();
  const goOn = () => choice.section()!.data!();
  expect([await goOn(), init.mock.calls, updateSession.mock.calls]).toEqual([null, [], []]);

  http.on('GET', 'online_store', { resultList: [{ userData: { merchant_bnx: 'M' } }] });
  expect(await goOn()).toMatchObject({ banamexInfo: { sessionId: 'S1' } });
  expect(init.mock.calls).toEqual([['M']]);
  expect(init.mock.invocationCallOrder[0]).toBeLessThan(updateSession.mock.invocationCallOrder[0]);
});

it('a security code goes when another saved card is picked, and stays with its own card', async () => {
  facadeWith();
  TestBed.inject(BanamexEvoPayment).savedCards.set([
    { cardNumber: '512345xxxxxx0008', token: 'A' },
    { cardNumber: '411111xxxxxx1111', token: 'B' },
  ]);
  const page = TestBed.createComponent(PaymentPage);
  await page.whenStable();
  const form = page.nativeElement as HTMLElement;
  const code = form.querySelector<HTMLInputElement>('security-code input')!;
  const codeAfter = async (token: string) => {
    code.value = '123';
    code.dispatchEvent(new Event('input'));
    picked = { text: '', value: token };
    form.querySelector<HTMLElement>('pick button')!.click();
    await page.whenStable();
    return code.value;
  };
  expect([await codeAfter('A'), await codeAfter('B'), await codeAfter('B')]).toEqual(['123', '', '123']);
});
