/*
 * Takes customers through the club: joining by SMS code, linking and unlinking cards, being locked
 * out after wrong passwords, and showing a card's barcode at a till. Most tests open the account,
 * work through the dialogs and then read the wallet, where a card is recognised by its last four
 * digits. Lost or failed responses are posted just before the step they hit, to show that the page
 * ends up with what the server holds. The barcode is checked by decoding a screenshot with ZXing.
 */
import type { Page } from '@playwright/test';
import { BinaryBitmap, HybridBinarizer, MultiFormatReader, RGBLuminanceSource } from '@zxing/library';
import { FREE_POINTS_CARD, FREE_REWARDS_CARD } from '../sandbox/data/club.ts';
import { clubInvitation, device, expect, openAccount, test, wallet } from './journey.ts';
import { changeElsewhere } from './till.ts';

test('a customer joins the club with a code that is sent by SMS', async ({ page, sandbox }) => {
  // Playwright runs a locator handler when its locator gets in the way of an action. It is taken
  // off before the account opens, because this test works through the invitation itself.
  await page.removeLocatorHandler(clubInvitation(page));
  await openAccount(page, 'beto');
  await page.getByRole('button', { name: 'Registrarme' }).click();
  await page.getByRole('button', { name: 'Regístrate ahora' }).click();
  const form = page.locator('page-formulario-registro-clubkz-rewards');
  // Typed with spaces on purpose; the request at the end must carry the ten digits alone.
  await form.locator('[formcontrolname=phone1]').fill('551 234 5678');
  await form.locator('[formcontrolname=zipCode]').fill('06700');
  for (const password of await form.locator('input[type=password]').all()) await password.fill('Muestra1');
  await form.getByText('Masculino').click();
  await form.getByRole('checkbox').check();
  await form.getByRole('button', { name: 'Fecha de nacimiento' }).click();
  await page.getByRole('button', { name: 'Seleccionar' }).click();
  // Clicked twice, yet only one SMS may be asked for, which the comparison of `/send-code` checks.
  await form.getByRole('button', { name: 'Registrarme' }).dblclick();

  const code = page.locator('.digits input');
  // Nothing is pressed after the sixth character: entering it sends the code. The letter shows
  // that the code is sent in capitals, as `11111A`.
  await code.pressSequentially('11111a');
  await page.getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0); // The focus returns to the field and selects the refused code.
  await sandbox.post('faults', { url: '/activate-card', drop: true, after: true }); // accepted, but the response is lost
  await code.pressSequentially('123456');
  await expect(wallet(page).filter({ hasText: '0508' })).toBeVisible();
  const sent = await sandbox.requests('/activate-card');
  // The accepted code appears once, so the lost response has not made the app send it again.
  expect(sent.map(({ body }) => (body as { code: string }).code)).toEqual(['11111A', '123456']);
  expect((await sandbox.requests('/send-code')).map(({ body }) => body)).toEqual([{ phone: '5512345678' }]);
});

test("a points card is linked, although the customer can't be read then, and unlinked, although the response is empty", async ({
  page,
  sandbox,
}) => {
  await openAccount(page, 'ana');
  await wallet(page).filter({ hasText: 'Agregar tarjeta' }).click();
  const dialog = page.locator('page-modal-mensaje-clubkz-puntos');
  await dialog.getByRole('textbox').first().pressSequentially(FREE_POINTS_CARD);
  await dialog.locator('input[type=email]').fill('ana@quenforta.example');
  await dialog.locator('input[type=password]').fill('Muestra1');
  // Fails the reading of the customer around the linking, not the linking itself. The card must
  // still take the free place in the wallet.
  await sandbox.post('faults', { method: 'GET', url: '/person/@self', status: 500 });
  await dialog.getByRole('button', { name: 'Continuar' }).click();
  // An array is compared entry by entry and in order, so the wallet must hold exactly these two.
  await expect(wallet(page)).toHaveText([/4821/, new RegExp(FREE_POINTS_CARD.slice(-4))]);

  await wallet(page).last().click();
  await page.getByRole('button', { name: 'Desligar tarjeta' }).click();
  await dialog.locator('input[type=email]').fill('ana@quenforta.example');
  await dialog.locator('input[type=password]').fill('Muestra1');
  // The card is unlinked first and the answer is emptied afterwards, so an empty body has to count
  // as success.
  await sandbox.post('faults', { url: '/card/unlink', body: '', after: true });
  await dialog.getByRole('button', { name: 'Continuar' }).click();
  await expect(wallet(page)).toHaveText([/4821/, /Agregar tarjeta/]);
});

test('a card that is already linked to the customer leads to its page, where coupons turn over', async ({
  page,
  sandbox,
}) => {
  const errors: string[] = [];
  // Keeps every console message from before the account opens; only those about the Content
  // Security Policy matter at the end.
  page.on('console', (message) => errors.push(message.text()));
  await page.removeLocatorHandler(clubInvitation(page));
  await openAccount(page, 'beto');
  await page.getByRole('button', { name: 'Registrarme' }).click();
  const account = { email: 'beto@quenforta.example', password: 'Muestra1', cardId: FREE_REWARDS_CARD };
  // Linked after the account page was opened, so the app can't know of the card yet and still
  // offers to add it.
  await changeElsewhere(sandbox, 'clubkz/loyalty/card/link', account);
  const body = { errors: [{ errorKey: 'ERR_LOYALTY_CARD_IN_USE' }] };
  // The refusal says that the card is in use. As it is this customer's own, the app must open the
  // card's page instead of stopping at an error.
  await sandbox.post('faults', { url: '/card/validate', status: 400, body });
  await page.locator('page-agregar-tarjeta-club-kz input').pressSequentially(FREE_REWARDS_CARD);
  await page.getByRole('button', { name: 'Validar tarjeta' }).click();
  await expect(page.locator('page-datos-clubkz-rewards')).toContainText(FREE_REWARDS_CARD.slice(-4));
  await page.getByRole('button', { name: '10% en tu cumpleaños' }).click();
  await expect(page.getByRole('button', { name: 'Código FAN1' })).toBeVisible();
  expect(errors.filter((text) => text.includes('Content Security Policy'))).toEqual([]);
});

test('whoever is locked out of the club reads for how long, in the markup of the shop', async ({ page, sandbox }) => {
  // Replaces the text before the account opens. The markup has to become a real element, as the
  // locator `b` below finds nothing in escaped text.
  await sandbox.post('dictionary', { 'ingresar-cuenta-message': 'Espera <b>{time}</b>.' });
  await page.removeLocatorHandler(clubInvitation(page));
  await openAccount(page, 'carla');
  await page.getByRole('button', { name: 'Registrarme' }).click();
  await page.locator('page-agregar-tarjeta-club-kz input').pressSequentially(FREE_REWARDS_CARD);
  await page.getByRole('button', { name: 'Validar tarjeta' }).click();
  const dialog = page.locator('page-modal-mensaje-clubkz-puntos');
  await dialog.locator('input[type=email]').fill('carla@quenforta.example');
  await dialog.locator('input[type=password]').fill('Muestra1');
  await dialog.getByRole('button', { name: 'Continuar' }).click();
  // Accepts 10 to 19 minutes, such as “14 minutos 59 segundos”, because the clock runs on during
  // the test.
  await expect(dialog.getByRole('timer').locator('b')).toHaveText(/^1\d minutos \d+ segundos$/);
});

test("the club card's barcode can be scanned, and the screen is bright while it is shown", async ({ page }) => {
  await openAccount(page, 'ana');
  await page.goto('/#modal-tarjeta-clukz-id-rewards');
  // Going to an address that differs only after the # doesn't load the page again, so the reload
  // is what starts the app there.
  await page.reload();
  const bars = page.locator('.scan-me svg');
  await expect(bars.locator('rect').first()).toBeAttached();
  // The picture covers the whole container, so that any blank margin around the bars is in it too;
  // barcode readers rely on one.
  expect(await scan(page, await page.locator('.scan-me').screenshot())).toBe('0000000000004821');
  const brightness = async () =>
    ((await device(page, 'calls')) as { facility: string; args: number[] }[])
      .filter(({ facility }) => facility === 'screen')
      .map(({ args }) => args[0]);
  // Full brightness was set once while the card showed, and closing it adds a second call with
  // 0.5. The second check is polled, since closing takes a moment.
  expect(await brightness()).toEqual([1]);
  await device(page, 'back');
  await expect.poll(brightness).toEqual([1, 0.5]);
});

test('three wrong passwords block the club account for a while', async ({ page }) => {
  await openAccount(page, 'ana');
  await wallet(page).filter({ hasText: 'Tarjeta club kz' }).click();
  await page.getByRole('button', { name: 'Desligar tarjeta' }).click();
  const dialog = page.locator('page-modal-mensaje-clubkz-puntos');
  await dialog.locator('input[type=email]').fill('ana@quenforta.example');
  await dialog.locator('input[type=password]').fill('nada');
  // The first two refusals only count up in the dialog; the third, after the loop, starts the
  // block.
  for (const tries of [1, 2]) {
    await dialog.getByRole('button', { name: 'Continuar' }).click();
    await expect(dialog.getByText(`Intentos fallidos: ${tries}`)).toBeVisible();
  }
  await dialog.getByRole('button', { name: 'Continuar' }).click();
  // Between 14:50 and 14:59 are left, which fits a block of 15 minutes that began less than ten
  // seconds ago.
  await expect(page.getByText(/Podrás intentar de nuevo en 14 minutos 5\d segundos/)).toBeVisible();
  await page.getByRole('button', { name: 'Continuar' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // The card is still linked, as none of the tries got through.
  await expect(page.getByRole('button', { name: 'Desligar tarjeta' })).toBeVisible();
});

/** Reads the barcode in a picture. */
async function scan(page: Page, png: Buffer): Promise<string> {
  // The browser decodes the PNG, so no image library is needed here. Only plain data can cross
  // into the page, hence the base64 text on the way in and an array of numbers on the way out.
  const { grey, width, height } = await page.evaluate(async (base64) => {
    const picture = new Image();
    picture.src = `data:image/png;base64,${base64}`;
    await picture.decode();
    const { width, height } = picture;
    const canvas = new OffscreenCanvas(width, height).getContext('2d')!;
    canvas.drawImage(picture, 0, 0);
    const { data } = canvas.getImageData(0, 0, width, height);
    // Each pixel has four bytes, and its red one stands for the grey, which is enough for dark
    // bars on a light ground. In a picture 4 pixels wide, index 5 reads byte 20: the second pixel
    // of the second row.
    return { grey: Array.from({ length: width * height }, (_, index) => data[index * 4]), width, height };
  }, png.toString('base64'));
  const source = new RGBLuminanceSource(Uint8ClampedArray.from(grey), width, height);
  // `decode` throws when it finds no barcode, so an unreadable picture fails the test rather than
  // giving an empty text.
  return new MultiFormatReader().decode(new BinaryBitmap(new HybridBinarizer(source))).getText();
}
