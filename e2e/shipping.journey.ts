import { chooseChain, expect, openAccount, openCartWith, skipWelcome, test } from './journey.ts';
import { changeElsewhere, fillInAddress, PAYMENT, payInCashElsewhere, restart } from './till.ts';

const SHIPPING = 'page-datos-envio-miembro-v4';
const SHOES = '00006-001-27';

test('a saved address is taken as it is, unless something is missing, which is marked', async ({ page, sandbox }) => {
  await openAccount(page, 'beto');
  await openCartWith(page, sandbox, { [SHOES]: 1 });
  const office = {
    nickName: 'Oficina',
    firstName: 'Zoë',
    lastName: "O'Hara",
    phone1: '5512345678',
    email1: 'beto@quenforta.example',
    addressId: '1',
    addressLine: ['Calle 5 (Sur)|12-B|', '', ''],
    zipCode: '37000',
    city: 'León',
    state: 'Guanajuato',
  };
  const contacts = { method: 'GET', url: '/person/@self/contact' };
  await sandbox.post('faults', { ...contacts, status: 500 });
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  await page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }).click();
  await sandbox.post('faults', { ...contacts, status: 200, body: { contact: [office] } });
  await page.locator(SHIPPING).getByRole('button', { name: 'Intentar de nuevo' }).click();

  const next = page.locator(SHIPPING).getByRole('button', { name: 'Siguiente paso' });
  await next.click();
  await page.locator('ion-alert', { hasText: 'Revisa los campos marcados' }).getByRole('button').click();
  const form = page.locator('page-datos-envio-v4');
  await expect(form.getByRole('alert')).toHaveText('Campo requerido');
  await form.getByRole('button', { name: 'Colonia' }).click();
  await page.getByRole('radio', { name: '(1.ª Sección) - Oriente' }).click();
  await form.getByRole('button', { name: 'Enviar' }).click();
  await expect(page.locator(SHIPPING).getByText('12-B')).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(0); // It keeps the focus until it has closed.
  await page.getByRole('radio', { name: 'Direcciones guardadas' }).press('ArrowRight');
  await expect(page.locator(SHIPPING).getByText('12-B')).toHaveCount(0);
  await page.getByRole('radio', { name: 'Dirección nueva' }).press('ArrowLeft');
  await next.click();
  await expect(page.locator(PAYMENT).locator('.method').first()).toBeVisible();
});

test('a guest sends the address once and goes one step further, however often they tap', async ({ page, sandbox }) => {
  await skipWelcome(page);
  await chooseChain(page, 'quenforta');
  await openCartWith(page, sandbox, { [SHOES]: 1 });
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  await page.getByRole('button', { name: 'Comprar como invitado' }).click();
  await fillInAddress(page);
  await page.evaluate(() => {
    const sendAgain = () => document.querySelector<HTMLElement>('page-datos-envio-v4 .next-step button')?.click();
    setInterval(sendAgain, 50);
  });
  await expect(page.locator('ion-modal')).toHaveCount(0);

  const next = page.locator(SHIPPING).getByRole('button', { name: 'Siguiente paso' });
  const { x, y } = (await next.boundingBox())!;
  // Slow enough to tap while the next page slides in
  await (await page.context().newCDPSession(page)).send('Animation.setPlaybackRate', { playbackRate: 0.2 });
  await next.dblclick();
  await page.locator(PAYMENT).waitFor({ state: 'attached' });
  await page.mouse.click(x + 20, y + 20);
  await expect(page.locator(PAYMENT).locator('.method').first()).toBeVisible();
  await expect(page.locator(PAYMENT)).toHaveCount(1);
  await expect(page.locator(SHIPPING)).toHaveCount(1);
  const sent = async (url: string, text: string) =>
    (await sandbox.requests(url)).filter(
      ({ method, body }) => method === 'POST' && JSON.stringify(body).includes(text),
    );
  expect(await sent('/person/@self/contact', 'Durango')).toHaveLength(1);
  expect(await sent('/peticiones/webapp', '"login_historico":"0"')).toHaveLength(1);
});

test('a parcel goes where its own order says, else to the first address for deliveries', async ({ page, sandbox }) => {
  await openAccount(page, 'beto');
  const place = { addressLine: ['Durango|12|', 'Roma Sur', ''], zipCode: '06700' };
  for (const [nickName, addressType] of Object.entries({ Oficina: 'Billing', Casa: 'Shipping', Taller: 'Shipping' })) {
    await changeElsewhere(sandbox, 'person/@self/contact', { nickName, addressType, ...place });
  }
  const goToShipping = async () => {
    await openCartWith(page, sandbox, { [SHOES]: 1 });
    await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  };
  await goToShipping();
  const address = page.locator(SHIPPING).getByRole('button', { name: 'Destin' });
  await expect(address).toHaveText('Casa');

  await page.getByText('Dirección nueva').click();
  const street = page.locator(SHIPPING).getByRole('textbox', { name: 'Calle' });
  await street.fill('Tonalá');
  await page.getByText('Direcciones guardadas').click();
  await page.getByText('Dirección nueva').click();
  await expect(street).toHaveValue('Tonalá');
  await page.locator(SHIPPING).getByRole('button', { name: 'Volver' }).click();
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  await page.getByText('Dirección nueva').click();
  await expect(street).toHaveValue('Tonalá');
  await page.getByText('Direcciones guardadas').click();

  await address.click();
  await expect(page.getByRole('radio', { name: 'Oficina (dirección de facturación)' })).toBeVisible();
  await page.getByRole('radio', { name: 'Taller' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.locator(SHIPPING).getByRole('button', { name: 'Volver' }).click();
  await page.getByRole('button', { name: 'Ir a pagar' }).first().click();
  await expect(address).toHaveText('Taller');
  await page.locator(SHIPPING).getByRole('button', { name: 'Siguiente paso' }).click();
  await expect(page.locator(PAYMENT).locator('.method').first()).toBeVisible();
  await payInCashElsewhere(sandbox);
  await restart(page);
  await expect(page.locator('page-tienda-v4')).toBeVisible();
  await expect(page.locator('page-tienda-principal-v4')).toHaveCount(0); // the page before has closed
  await goToShipping();
  await expect(address).toHaveText('Casa');
});
