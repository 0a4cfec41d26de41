import type { Page } from '@playwright/test';
import { expect } from './journey.ts';
import { answer, finish, SUMMARY } from './till.ts';

export const STORE_CARD = '6003110000004821';
export const CODE = '123456';
export const CARD = '5123450000000008';
export const SECURITY_CODE = '8391';

export type Step = (page: Page) => Promise<unknown>;

export const tap =
  (name: string): Step =>
  (page) =>
    page.getByRole('button', { name, exact: true }).dblclick();
const inWindow =
  (word: string): Step =>
  (page) =>
    answer(page, word);
/** Answers in the dialog that a button opens over the app. */
const inDialog =
  (word: string, open: Step = finish): Step =>
  async (page) => {
    await open(page);
    await page.getByRole('button', { name: word, exact: true }).click();
  };
const inPayPal = (word: string) => inDialog(word, tap('Pagar con PayPal'));

async function chooseOfTheShop(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Crédito kz' }).click();
  await page.getByRole('button', { name: 'Elige tu crédito' }).click();
  await page.getByRole('radio', { name }).click();
}
export const choose =
  (name: string): Step =>
  (page) =>
    page.getByRole('button', { name }).first().dblclick();

const fillInCard =
  (number: string): Step =>
  async (page) => {
    await choose('Mercado Pago')(page);
    const field = (name: string) => page.getByRole('textbox', { name });
    await field('Número de tarjeta').fill('');
    await field('Número de tarjeta').pressSequentially(number);
    await field('Nombre del titular').fill('Zoraida Quiñones');
    await page.getByRole('button', { name: 'Vencimiento' }).click();
    await page.getByRole('button', { name: 'Aceptar' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await field('Número de CVV2').fill(SECURITY_CODE);
  };
const fillInStoreCard =
  (code: string): Step =>
  async (page) => {
    if (!(await page.getByRole('textbox', { name: 'Código de verificación' }).isVisible())) {
      await chooseOfTheShop(page, 'Tarjeta kzcard');
      await page.getByRole('textbox', { name: 'Número de tarjeta kzcard' }).pressSequentially(STORE_CARD);
      await page.getByRole('button', { name: 'Enviar mensaje' }).click();
      await page.getByLabel('A un solo cargo').check();
    }
    await page.getByRole('textbox', { name: 'Código de verificación' }).fill(code);
  };

interface Way {
  fillIn: Step;
  pay: Step;
  /** Given up or refused: what is done, what the person reads then, and where. */
  unpaid?: [done: Step, text: string, place: string][];
  /** What the gateway doesn't take, and what the person reads. */
  refused?: [fillIn: Step, text: string];
}
export const WAYS: Record<string, Way> = {
  'Mercado Pago': {
    fillIn: fillInCard(CARD),
    pay: finish,
    refused: [fillInCard('5123450000000000'), 'No pudimos validar tu tarjeta'],
  },
  PayPal: {
    fillIn: choose('PayPal'),
    pay: inPayPal('Pagar'),
    unpaid: [
      [inPayPal('Cancelar'), 'Pagar con PayPal', SUMMARY],
      [inPayPal('PayPal falla'), 'No pudimos completar tu compra', SUMMARY],
    ],
  },
  Aplazo: {
    fillIn: choose('Aplazo'),
    pay: inWindow('Aceptar el plan'),
    unpaid: [
      [inWindow('Cancelar y volver'), 'Finalizar compra', SUMMARY],
      [inWindow('Cerrar sin responder'), 'Finalizar compra', SUMMARY],
    ],
  },
  cash: { fillIn: choose('Efectivo'), pay: finish },
  'pay in store': { fillIn: (page) => chooseOfTheShop(page, 'Pago en tienda'), pay: finish },
  'the store card': {
    fillIn: fillInStoreCard(CODE),
    pay: finish,
    refused: [fillInStoreCard('654321'), 'El código de verificación no es correcto'],
  },
  'a voucher': {
    fillIn: (page) => chooseOfTheShop(page, 'kzvale electrónico'),
    pay: inDialog('Pagar'),
    unpaid: [
      [inDialog('Cancelar'), 'Finalizar compra', SUMMARY],
      [inDialog('El vale falla'), 'El vale no se pudo cobrar', SUMMARY],
    ],
  },
};
