import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/remote-control.ts';
import { chooseChain, device, expect, openCartWith, skipWelcome, test } from './journey.ts';
import {
  applyCodeElsewhere,
  CONFIRMATION,
  expectEnd,
  fillInAddress,
  finish,
  goToTill,
  restartWhilePlacing,
  STORE,
  SUMMARY,
} from './till.ts';

/** The earlier payment page. No button leads to it, only its URL. */
const EARLIER = 'page-forma-pago-v4';
const CARD = '4111111111111111';

async function openEarlierPage(page: Page): Promise<void> {
  await page.goto('/#forma-pago-v4');
  await page.reload();
}

async function goToEarlierPage(page: Page, sandbox: Sandbox, name?: string): Promise<void> {
  await goToTill(page, sandbox, name);
  await openEarlierPage(page);
  await expect(page.locator(EARLIER).getByRole('button', { name: 'Preferencia de pago' })).toBeVisible();
}

async function choose(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Preferencia de pago' }).click();
  await page.getByRole('radio', { name, exact: true }).click();
  await expect(page.getByRole('button', { name: 'Preferencia de pago' })).toContainText(name);
  await expect(page.locator('ion-modal, ion-loading')).toHaveCount(0);
}

const cardField = (page: Page) => page.frameLocator('#ppp-container iframe').getByLabel('Número de tarjeta');
const goOn = (page: Page) => page.locator(EARLIER).getByRole('button', { name: 'Siguiente paso' }).dblclick();

/** Fills in PayPal's card form and goes to the summary. */
async function fillInPayPal(page: Page): Promise<void> {
  await choose(page, 'Tarjeta con PayPal');
  await cardField(page).fill(CARD);
  await page.locator('terms-acceptance input').check();
  await goOn(page);
  await expect(page.locator(SUMMARY).getByRole('button', { name: 'Finalizar compra' })).toBeVisible();
}

test('PayPal Plus: the payment is refused, then cancelled, and succeeds at last', async ({ page, sandbox }) => {
  await goToEarlierPage(page, sandbox);
  await choose(page, 'Tarjeta con PayPal');
  // The app must ignore messages that don't come from PayPal's form.
  await page.evaluate(() => window.postMessage('{"action":"onError","cause":"CARD_ATTEMPT_INVALID"}'));
  await page.locator('terms-acceptance input').check();
  await goOn(page);
  await expect(page.frameLocator('iframe').getByText('Escribe el número completo.')).toBeVisible();
  // PayPal's script disables the button with each digit, until the number is complete
  await cardField(page).pressSequentially('4111111111111119');
  await goOn(page);
  await expectEnd(page, sandbox, 'elige otra forma de pago', EARLIER, 0);
  await expect(cardField(page)).toBeVisible();
  await cardField(page).fill('4111111111111110');
  await goOn(page);
  await expectEnd(page, sandbox, 'elige otra forma de pago', EARLIER, 0);
  await expect(page.getByRole('button', { name: 'Preferencia de pago' })).toContainText('Selecciona');

  await fillInPayPal(page);
  await device(page, 'back');
  await expect(page.getByRole('button', { name: 'Preferencia de pago' })).toContainText('Selecciona');
  await fillInPayPal(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  const [{ orderId, paymentInstruction }] = await sandbox.orders();
  expect(paymentInstruction![0].protocolData).toMatchObject([
    { name: 'paypalAprovalURL' },
    { name: 'id', value: `PAY-${orderId}` },
    { name: 'token', value: `EC-${orderId}` },
    { name: 'payerId', value: 'PAYER-1' },
  ]);
});

test('PayPal Plus: the order is placed, but the response is lost', async ({ page, sandbox }) => {
  await goToEarlierPage(page, sandbox);
  await fillInPayPal(page);
  await sandbox.post('faults', { url: '/checkout', drop: true, after: true });
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  await page.getByRole('button', { name: 'Volver al inicio' }).click();
  await expect(page.locator(STORE).getByRole('button', { name: 'Menú' })).toBeVisible();
  await expect(page.getByRole('navigation', { name: 'Secciones' })).toBeVisible();
});

test('PayPal Plus: another device changes the order, then the app is closed while it is placed', async ({
  page,
  sandbox,
}) => {
  await goToEarlierPage(page, sandbox);
  await fillInPayPal(page);
  await applyCodeElsewhere(sandbox, 'BIENVENIDA10');
  await finish(page);
  await expectEnd(page, sandbox, '$1,484.10', EARLIER, 0);
  await fillInPayPal(page);
  await restartWhilePlacing(page, sandbox, finish);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('PayPal Plus: when a code is removed, its form begins a payment for the new total', async ({ page, sandbox }) => {
  await sandbox.post('dictionary', { 'codigo-promociones-restringidos-PayPalPlus': 'BIENVENIDA10' });
  await goToEarlierPage(page, sandbox);
  await applyCodeElsewhere(sandbox, 'BIENVENIDA10');
  await choose(page, 'Tarjeta con PayPal');
  await expect(cardField(page)).toBeVisible();
  await page.getByRole('button', { name: 'Eliminar cupón' }).click();
  await expect.poll(async () => (await sandbox.requests('paypalplus/paymentCreate')).length).toBe(2);
  await expect(cardField(page)).toBeVisible();
});

test("PayPal Plus: the card form can't be loaded, then the session ends", async ({ page, sandbox }) => {
  await goToEarlierPage(page, sandbox);
  await sandbox.post('faults', { url: 'paypalplus/paymentCreate', status: 500 });
  await page.getByRole('button', { name: 'Preferencia de pago' }).click();
  await page.getByRole('radio', { name: 'Tarjeta con PayPal' }).click();
  await expectEnd(page, sandbox, 'elige otra forma de pago', EARLIER, 0);
  await choose(page, 'Efectivo');
  await fillInPayPal(page);
  await sandbox.post('expire', { errorKey: 'CWXBB1012E' });
  await finish(page);
  await expectEnd(page, sandbox, 'Tu sesión terminó', 'page-tienda-principal-v4', 0);
});

test('paying at once ignores the instalments that were chosen before', async ({ page, sandbox }) => {
  await goToEarlierPage(page, sandbox);
  await choose(page, 'Mercado Pago');
  await page.getByRole('button', { name: 'Elige cómo pagar' }).click();
  await page.getByRole('radio', { name: '3 meses sin intereses' }).click();
  await choose(page, 'Mercado Pago, a un solo cargo');
  await page.getByRole('textbox', { name: 'Número de tarjeta' }).pressSequentially(CARD);
  await page.getByRole('textbox', { name: 'Nombre del titular' }).fill('Zoraida Quiñones');
  await page.getByRole('button', { name: 'Vencimiento' }).click();
  await page.getByRole('button', { name: 'Aceptar' }).click();
  const securityCode = page.getByRole('textbox', { name: 'Código de seguridad' });
  await securityCode.fill('1234');
  await page.locator('terms-acceptance input').check();
  await expect(page.locator(EARLIER).getByRole('button', { name: 'Siguiente paso' })).toBeDisabled();
  await securityCode.fill('123');
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  const [{ paymentInstruction }] = await sandbox.orders();
  expect(paymentInstruction![0].protocolData).toContainEqual({ name: 'numberOfInstallments', value: '1' });
});

test('a payment method can be barred by a promotion code or by the total, and says so', async ({ page, sandbox }) => {
  await sandbox.post('dictionary', {
    'codigo-promociones-restringidos-Efectivo': 'BIENVENIDA10',
    'monto-maximo-compra-metodos-inhabilitados': 'BillMeLater',
    'monto-maximo-compra-BillMeLater': '500',
  });
  await goToEarlierPage(page, sandbox);
  await applyCodeElsewhere(sandbox, 'BIENVENIDA10');
  await choose(page, 'Pago en tienda');
  await page.locator('terms-acceptance input').check();
  await expect(page.getByText('hasta $500.00')).toBeVisible();
  await expect(page.locator(EARLIER).getByRole('button', { name: 'Siguiente paso' })).toBeDisabled();
  await choose(page, 'Efectivo');
  await expect(page.locator('terms-acceptance input')).toBeChecked();
  await expect(page.locator(EARLIER).getByRole('button', { name: 'Siguiente paso' })).toBeDisabled();
  await page.getByRole('button', { name: 'Eliminar cupón' }).click();
  await expect(page.getByText('Tu código de promoción no se puede usar')).toHaveCount(0);
  await expect(page.getByText(/^Total a pagar: \$/)).toBeVisible();
  await expect(page.getByText('El total cambia')).toHaveCount(0); // only the code was the reason
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test("a member reads which payment methods earn no points, and which can't be combined with points", async ({
  page,
  sandbox,
}) => {
  await goToEarlierPage(page, sandbox, 'ana');
  const points = page.getByRole('textbox', { name: 'Puntos' });
  const earned = page.getByText('Con esta compra juntas puntos');
  await points.fill('1501');
  await choose(page, 'kzvale electrónico');
  await expect(page.getByText('Monto a Pagar con kzvale Electrónico: $1,498.90')).toBeVisible();
  await expect(page.getByText('Si pagas con kzvale electrónico, no juntas puntos.')).toBeVisible();
  await expect(earned).toHaveCount(0);
  await expect(points).toHaveValue('1501');
  await choose(page, 'Tarjeta con PayPal');
  await expect(page.getByText('Tarjeta con PayPal no se puede combinar con puntos.')).toBeVisible();
  await expect(points).toBeDisabled();
  await choose(page, 'Efectivo');
  await expect(points).toHaveValue('1501');
  await expect(earned).toBeVisible();
});

test('a guest whose cart has no delivery address gives one first, and is the one who pays', async ({
  page,
  sandbox,
}) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await openCartWith(page, sandbox, { '00006-001-27': 1 });
  await openEarlierPage(page);
  await fillInAddress(page);
  await page.getByRole('button', { name: 'Siguiente paso' }).click();
  await choose(page, 'Tarjeta con PayPal');
  const form = page.frameLocator('#ppp-container iframe');
  await expect(form.getByText('Paga Luz Ríos, luz@correo.example, 5512345678.')).toBeVisible();
  await choose(page, 'kzvale electrónico');
  await page.locator('terms-acceptance input').check();
  await goOn(page);
  await finish(page);
  await page.getByRole('button', { name: 'Pagar', exact: true }).click();
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test('points that pay for the whole order become the payment method, until another one is chosen', async ({
  page,
  sandbox,
}) => {
  await goToTill(page, sandbox, 'ana', '00325-118-CH');
  // A store that doesn't ask for a part in money
  await sandbox.post('faults', { url: 'online_store', body: { resultList: [{ userData: {} }] }, times: 99 });
  await openEarlierPage(page);
  const points = page.getByRole('textbox', { name: 'Puntos' });
  const method = page.getByRole('button', { name: 'Preferencia de pago' });
  await points.fill('3032.5');
  await expect(method).toContainText('Puntos club kz');
  await choose(page, 'Efectivo');
  await expect(points).toHaveValue('');

  await points.fill('3032.5');
  await expect(method).toContainText('Puntos club kz');
  await points.fill('3032');
  await expect(method).toContainText('Selecciona');
  await points.fill('3032.5');
  await expect(method).toContainText('Puntos club kz');
  await page.locator('terms-acceptance input').check();
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
  const [{ paymentInstruction }] = await sandbox.orders();
  expect(paymentInstruction![0]).toMatchObject({ payMethodId: 'ClubKzPuntos', piAmount: '303.25' });
});

test('points can be chosen as the method when it is switched on, but must pay for the whole order', async ({
  page,
  sandbox,
}) => {
  await sandbox.post('dictionary', { 'paymentMethodName-ClubKzPuntos': '1' });
  await sandbox.post('faults', { url: 'online_store', body: { resultList: [{ userData: {} }] }, times: 99 });
  await goToTill(page, sandbox, 'ana', '00325-118-CH');
  await openEarlierPage(page);
  await choose(page, 'Puntos club kz');
  await page.locator('terms-acceptance input').check();
  await expect(page.getByText('Escribe arriba 3,032.50 puntos')).toBeVisible();
  await expect(page.locator(EARLIER).getByRole('button', { name: 'Siguiente paso' })).toBeDisabled();
  await page.getByRole('textbox', { name: 'Puntos' }).fill('3032.5');
  await goOn(page);
  await finish(page);
  await expectEnd(page, sandbox, 'Tu pedido ha sido recibido', CONFIRMATION, 1);
});

test("the consent and the store card's plan are kept when the payment method changes", async ({ page, sandbox }) => {
  await goToEarlierPage(page, sandbox);
  const consent = page.locator('terms-acceptance input');
  const askForCode = async () => {
    await choose(page, 'Tarjeta kzcard');
    await page.getByRole('textbox', { name: 'Número de tarjeta kzcard' }).pressSequentially('6003110000004821');
    await page.getByRole('button', { name: 'Enviar mensaje' }).click();
  };
  await askForCode();
  await page.getByLabel('3 meses sin intereses').check();
  await consent.check();
  await choose(page, 'Efectivo');
  await goOn(page);
  await expect(page.locator(SUMMARY).getByRole('button', { name: 'Finalizar compra' })).toBeVisible();
  await device(page, 'back');
  await askForCode();
  await expect(page.getByLabel('3 meses sin intereses')).toBeChecked();
  await expect(consent).toBeChecked();
});
