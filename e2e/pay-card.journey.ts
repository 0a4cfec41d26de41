import type { Page, Route } from '@playwright/test';
import type { Sandbox } from '../sandbox/remote-control.ts';
import { device, expect, test } from './journey.ts';
import {
  answer,
  applyCodeElsewhere,
  CONFIRMATION,
  expectEnd,
  expectUntold,
  finish,
  goToTill,
  PAYMENT,
  restartWhilePlacing,
  STORE,
  SUMMARY,
} from './till.ts';

const CARD = {
  number: '5123450000000008',
  nameOnCard: 'Zoraida Quiñones',
  expiry: '2031-07',
  securityCode: '8391',
  token: '9000000000000008',
};

const KINDS = {
  'a new card': async (page: Page, sandbox: Sandbox) => {
    await goToTill(page, sandbox);
    await page.getByRole('button', { name: 'Tarjeta bancaria' }).click();
    await page.getByRole('textbox', { name: 'Número de tarjeta' }).pressSequentially(CARD.number);
    await page.getByRole('textbox', { name: 'Nombre del titular' }).fill(CARD.nameOnCard);
    await page.getByRole('button', { name: 'Vencimiento' }).click();
    const accept = page.getByRole('button', { name: 'Aceptar' });
    await expect(accept).toBeInViewport({ ratio: 1 });
    const wheels = page.locator('ion-modal ion-picker-column');
    for (const [at, value] of CARD.expiry.split('-').reverse().entries()) {
      const row = wheels.nth(at).locator('ion-picker-column-option', { hasText: value });
      // A picker column ignores taps while it is still moving.
      await expect(async () => {
        await row.click();
        await expect(row).toHaveClass(/option-active/, { timeout: 1000 });
      }).toPass();
    }
    await accept.click();
    await expect(page.getByRole('button', { name: 'Vencimiento' })).toContainText('07 / 31');
  },
  'a saved card': async (page: Page, sandbox: Sandbox) => {
    await goToTill(page, sandbox, 'ana');
    await page.getByRole('button', { name: 'Tarjeta bancaria' }).click();
    await expect(page.getByRole('button', { name: 'Mis tarjetas guardadas' })).toContainText('512345xxxxxx0008');
  },
};

/** Goes from the payment page to the summary. All card fields but the security code must be filled in. */
async function goOn(page: Page, code = CARD.securityCode): Promise<void> {
  await page.getByRole('textbox', { name: 'Código de seguridad' }).fill(code);
  await page.locator('terms-acceptance input').check();
  await page.locator(PAYMENT).getByRole('button', { name: 'Siguiente paso' }).dblclick();
}

for (const [kind, fillIn] of Object.entries(KINDS)) {
  test(`${kind}: the payment is refused, then cancelled, and succeeds at last`, async ({ page, sandbox }) => {
    test.slow(); // five attempts
    await fillIn(page, sandbox);
    await goOn(page, '000');
    await finish(page);
    await expectEnd(page, sandbox, 'Tu banco no aprobó el pago', PAYMENT, 0);
    await goOn(page);
    for (const [word, text, place, orders] of [
      ['No lo reconozco', 'Tu banco no aprobó el pago', SUMMARY, 0],
      ['Falla del banco', 'No pudimos conectar con tu banco', SUMMARY, 0],
      ['Cerrar sin responder', 'Finalizar compra', SUMMARY, 0],
      ['Sí, autorizo', 'Tu pedido ha sido recibido', CONFIRMATION, 1],
    ] as const) {
      await answer(page, word);
      await expectEnd(page, sandbox, text, place, orders);
    }
  });

  test(`${kind}: the order is placed, but the response is lost`, async ({ page, sandbox }) => {
    await fillIn(page, sandbox);
    await goOn(page);
    await sandbox.post('faults', { url: '/checkout', drop: true, after: true });
    await answer(page, 'Sí, autorizo');
    await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  });

  test(`${kind}: the session ends before the payment`, async ({ page, sandbox }) => {
    await fillIn(page, sandbox);
    await goOn(page);
    await sandbox.post('expire', { errorKey: 'CWXBB1012E' });
    await finish(page);
    await expectEnd(page, sandbox, kind === 'a saved card' ? 'Tu pedido no está hecho' : 'Tu sesión terminó', STORE, 0);
  });

  test(`${kind}: a failed payment leaves no card data in the log or on the phone`, async ({ page, sandbox }) => {
    await fillIn(page, sandbox);
    // The error response repeats the card data.
    await sandbox.post('faults', { url: '/store/1/paymentbanamex', method: 'PUT', status: 500, body: CARD });
    await sandbox.post('faults', { url: 'createsessionwithtoken', status: 500, body: CARD });
    await goOn(page);
    await finish(page);
    await expectEnd(page, sandbox, 'Ha ocurrido algo inesperado', SUMMARY, 0);
    await sandbox.post('faults', { url: '/checkout', status: 500, body: CARD });
    await answer(page, 'Sí, autorizo');
    await expectEnd(page, sandbox, 'Ha ocurrido algo inesperado', PAYMENT, 0);

    await expectUntold(page, sandbox, [...Object.values(CARD), 'SESSION\\d+'], /paymentbanamex.*checkout/);
  });
}

test('a saved card: another device changes the order, then the app is closed while it is placed', async ({
  page,
  sandbox,
}) => {
  await KINDS['a saved card'](page, sandbox);
  await goOn(page);
  await applyCodeElsewhere(sandbox, 'BIENVENIDA10');
  await finish(page);
  await expectEnd(page, sandbox, '$1,484.10', PAYMENT, 0);
  await goOn(page);
  await restartWhilePlacing(page, sandbox, () => answer(page, 'Sí, autorizo'));
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('a code that was typed, the plan, the card and the points count, also after a look at the address', async ({
  page,
  sandbox,
}) => {
  await goToTill(page, sandbox, 'ana');
  for (const place of [PAYMENT, 'page-datos-envio-miembro-v4']) {
    await device(page, 'back');
    await expect(page.locator(place)).toHaveCount(0);
  }
  const code = page.getByRole('textbox', { name: 'Código de promoción' });
  const pay = page.getByRole('button', { name: 'Ir a pagar' }).last();
  await code.fill('NADA');
  await pay.click();
  await expect(page.getByText('El código no es válido')).toBeVisible();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await code.fill('BIENVENIDA10');
  await pay.click();

  const next = page.locator('page-datos-envio-miembro-v4').getByRole('button', { name: 'Siguiente paso' });
  const byCard = page.getByRole('button', { name: 'Tarjeta bancaria' });
  await next.click();
  await byCard.click();
  const saved = page.getByRole('button', { name: 'Mis tarjetas guardadas' });
  const plan = page.getByRole('button', { name: 'Elige cómo pagar' });
  for (const [field, option] of [
    [saved, '411111'],
    [plan, '3 meses'],
  ] as const) {
    await field.click();
    await page.getByRole('radio', { name: option }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  }
  await page.getByRole('textbox', { name: 'Puntos' }).fill('100');
  await device(page, 'back');
  await next.click();
  await byCard.click();
  await expect(plan).toContainText('3 meses');
  await goOn(page);
  await answer(page, 'Sí, autorizo');
  await expect(page.locator(CONFIRMATION)).toBeVisible();
  const [{ paymentInstruction }] = await sandbox.orders();
  expect(paymentInstruction?.map(({ piAmount }) => piAmount)).toEqual(['1474.1', '10']);
  const [{ body }] = (await sandbox.requests('banamex')).filter((request) =>
    JSON.stringify(request).includes('1474.1'),
  );
  expect(JSON.stringify(body)).toMatch(/9000000000001111.*MSI03|MSI03.*9000000000001111/);
});

test('saved cards that arrive late do not replace a card that is being typed', async ({ page, sandbox }) => {
  const request = new Promise<Route>((resolve) => page.route('**/paymentbanamex/token/**', resolve));
  await goToTill(page, sandbox, 'ana');
  await page.getByRole('button', { name: 'Tarjeta bancaria' }).click();
  const number = page.getByRole('textbox', { name: 'Número de tarjeta' });
  await number.pressSequentially('5555');
  const cards = page.waitForResponse('**/paymentbanamex/token/**');
  await (await request).continue();
  await (await cards).finished();
  await page.waitForTimeout(300); // time for the form to change, if there is a fault
  await expect(number).toHaveValue('5555');
});
