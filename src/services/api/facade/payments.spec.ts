/*
 * Checks which payment methods are offered, how payment instructions are stored and sent again,
 * the list of instalments, and what a checkout sends. Each test sets up the facade and its fake
 * servers with `facadeWith`. `outcome` turns an error into `{ failed: ... }`, so failures are
 * compared like results, and the recorded requests show what was sent and in which order.
 */
import { TranslateProvider } from '@services/foundation/translate';
import { TestBed } from '@angular/core/testing';
import { failure } from '../../../testing/fake-http';
import { facadeWith, outcome } from '../../../testing/facade';

describe('payment methods', () => {
  const methods = ['card', 'cash', 'points'].map((paymentMethodName) => ({
    paymentMethodName,
    description: `server's ${paymentMethodName}`,
  }));

  // Card is switched on by the key ending in -9 and points by the plain key. Cash has neither and
  // is dropped. Card has no alias entry, so its name falls back to the server's description.
  it('are those switched on in the dictionary, with the names given there', async () => {
    const { api, http } = facadeWith({
      'paymentMethodName-card-9': '1',
      'paymentMethodName-points': '1',
      'paymentMethodName-points-alias': 'Puntos',
    });
    http.on('GET', 'usable_payment_info', { usablePaymentInformation: methods });
    const offered = await outcome(api.getUsablePaymentInfo(TestBed.inject(TranslateProvider)));
    expect(offered).toMatchObject({
      usablePaymentInformation: [{ paymentMethodAlias: "server's card" }, { paymentMethodAlias: 'Puntos' }],
    });
  });

  // The server offers the same three methods, but with an empty dictionary the filter leaves none.
  // The facade then throws a 404 of its own instead of returning an empty list.
  it('fail when none is switched on', async () => {
    const { api, http } = facadeWith();
    http.on('GET', 'usable_payment_info', { usablePaymentInformation: methods });
    const offered = await outcome(api.getUsablePaymentInfo(TestBed.inject(TranslateProvider)));
    expect(offered).toEqual({ failed: { status: 404 } });
  });
});

describe('payment instructions', () => {
  const lines = [{ payMethodId: 'card' }, { payMethodId: 'points' }];
  const whole = { paymentInstruction: [{ piId: '1' }, { piId: '2' }] };
  // One line without a `piId` is enough to make the whole set count as not stored.
  const broken = { paymentInstruction: [{ piId: '1' }, {}] };

  // Each POST of instructions takes the next answer from the queue. The GET returns the whole set
  // regardless of them, so the requests sent have to be checked besides the result.
  function server(...answers: unknown[]) {
    const world = facadeWith();
    world.http
      .on('POST', 'payment_instruction', () => answers.shift())
      .on('GET', 'payment_instruction', whole)
      .on('DELETE', 'payment_instruction', {})
      .on('POST', 'cart/calculate', {});
    const methods = () => world.http.requests.map(({ method }) => method).join(' ');
    return { ...world, methods };
  }

  // In the second case both a line without an id and an empty list lead to a DELETE and another
  // POST. In the third, the limit of three POSTs is reached, so the fourth answer stays unused and
  // no DELETE follows the last POST. A failed request is passed on at once, without another
  // attempt.
  it.each([
    { name: 'stored at once', answers: [whole], sent: 'POST GET', result: whole.paymentInstruction },
    {
      name: 'stored without an id',
      answers: [broken, { paymentInstruction: [] }, whole],
      sent: 'POST DELETE POST DELETE POST GET',
      result: whole.paymentInstruction,
    },
    {
      name: 'never stored completely',
      answers: [broken, broken, broken, whole],
      sent: 'POST DELETE POST DELETE POST',
      result: { failed: 'Ha ocurrido algo inesperado' },
    },
    { name: 'refused', answers: [failure(500)], sent: 'POST', result: { failed: { status: 500 } } },
  ])('$name: $sent', async ({ answers, sent, result }) => {
    const { api, globalVars, methods } = server(...answers);
    globalVars.errorGenerico = 'Ha ocurrido algo inesperado';
    // The last argument turns the recalculation off, as its POST would otherwise show up among
    // those counted here.
    expect(await outcome(api.addPaymentInstruction('7', lines, false, false))).toMatchObject(result);
    expect(methods()).toBe(sent);
  });

  it('replace the old ones, and the order is recalculated', async () => {
    const { api, methods } = server(whole);
    await outcome(api.addPaymentInstruction('7', lines, true));
    // The first POST stores the instructions, the second is the recalculation, which is on by
    // default.
    expect(methods()).toBe('DELETE POST POST GET');
  });
});

it('lists a single payment before the instalments of the gateway', async () => {
  const { api, http } = facadeWith({ '6-numberOfPayments-description-banamex': '6 meses' });
  const plan = { minimumOrderAmount: '300.00', numberOfPayments: 6, paymentPlanProductId: 'MSI6' };
  // Without a minimum amount the option gets `min` 0, whereas the text '300.00' above becomes the
  // number 300.
  const withoutMinimum = { numberOfPayments: 3, paymentPlanProductId: 'MSI3' };
  http.on('GET', 'paymentoptionsinquiry/7', { data: { paymentPlanOffer: [plan, withoutMinimum] } });
  expect(await outcome(api.getPromotionsBanamex('7'))).toMatchObject({
    promotions: [
      { min: 1, value: '', id: '' },
      { min: 300, label: '6 meses', value: '6', id: 'MSI6' },
      { min: 0, value: '3', id: 'MSI3' },
    ],
  });
  http.on('GET', 'paymentoptionsinquiry/7', {});
  expect(await outcome(api.getPromotionsBanamex('7'))).toMatchObject({ promotions: [{ min: 1 }] });
});

it('does not send an order again after a failed request', async () => {
  const { api, http } = facadeWith();
  for (const [email, recipient] of [
    ['', undefined],
    ['ana@example.com', 'ana@example.com'],
  ]) {
    // Forgets the request of the previous round, so that the list below must hold exactly one
    // body. A second attempt would add another and fail the test.
    http.requests.length = 0;
    http.on('POST', 'cart/@self/checkout', failure(500));
    expect(await outcome(api.checkout('7', email))).toMatchObject({ failed: { status: 500 } });
    expect(http.requests.map(({ body }) => body)).toEqual([
      {
        orderId: '7',
        notifyMerchant: '1',
        notifyOrderSubmitted: '1',
        notifyShopper: '1',
        ...(recipient && { notify_EMailSender_recipient: recipient }),
      },
    ]);
  }
});
