/*
 * Describes how a customer fills in, completes, cancels or fails the payment methods, so that a
 * test can run the same journey with any of them. Small functions take a label or an input and
 * return a step that still needs the page, and WAYS puts these steps together. A `fillIn` step
 * works on the payment page and leaves the move to the summary to goOn. A `pay` step starts at the
 * summary.
 */
import type { Page } from '@playwright/test';
import { expect } from './journey.ts';
import { answer, finish, goOn, SUMMARY } from './till.ts';

export const STORE_CARD = '6003110000004821';
export const CODE = '123456';
export const CARD = '5123450000000008';
export const SECURITY_CODE = '8391';

type Step = (page: Page) => Promise<unknown>;

export const tap =
  (name: string): Step =>
  (page) =>
    page.getByRole('button', { name, exact: true }).dblclick();
const inWindow =
  (word: string): Step =>
  (page) =>
    answer(page, word);
/** Taps a button in the dialog that `open` opens. */
const inDialog =
  (word: string, open: Step = finish): Step =>
  async (page) => {
    await open(page);
    // The exact name keeps 'Pagar' from also matching 'Pagar con PayPal', which can still be on
    // the page behind the dialog.
    await page.getByRole('button', { name: word, exact: true }).click();
  };
/**
 * With PayPal, the summary has its own button, which replaces the tap on 'Finalizar compra'.
 */
const inPayPal = (word: string) => inDialog(word, tap('Pagar con PayPal'));
/** Goes back from the summary, which takes PayPal's button out of the page. Nothing may open then. */
const leaveAndReturn: Step = async (page) => {
  await page.locator(SUMMARY).getByRole('button', { name: 'Volver' }).click();
  // Without this wait, goOn could take the old summary for the new one.
  await expect(page.locator(SUMMARY)).toHaveCount(0);
  await goOn(page);
};

async function chooseStoreCredit(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Pago en tienda o crédito kz' }).click();
  await page.getByRole('button', { name: 'Elige cómo pagar' }).click();
  await page.getByRole('radio', { name }).click();
}
/**
 * The second tap must leave the method chosen, because goOn depends on it.
 */
export const choose =
  (name: string): Step =>
  (page) =>
    page.getByRole('button', { name }).first().dblclick();

const fillInCard =
  (number: string): Step =>
  async (page) => {
    await choose('Mercado Pago')(page);
    const field = (name: string) => page.getByRole('textbox', { name });
    // Typing adds to what is there, so a number from an earlier try is removed first. The digits
    // are then typed one by one, as a customer would.
    await field('Número de tarjeta').fill('');
    await field('Número de tarjeta').pressSequentially(number);
    await field('Nombre del titular').fill('Zoraida Quiñones');
    await page.getByRole('button', { name: 'Vencimiento' }).click();
    await page.getByRole('button', { name: 'Aceptar' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await field('Código de seguridad').fill(SECURITY_CODE);
  };
const fillInStoreCard =
  (code: string): Step =>
  async (page) => {
    // If the code field is already there, the message has been sent. A second try, such as 123456
    // after the refused 654321, then only replaces the code.
    if (!(await page.getByRole('textbox', { name: 'Código de verificación' }).isVisible())) {
      await chooseStoreCredit(page, 'Tarjeta kzcard');
      await page.getByRole('textbox', { name: 'Número de tarjeta kzcard' }).pressSequentially(STORE_CARD);
      await page.getByRole('button', { name: 'Enviar mensaje' }).click();
      await page.getByLabel('A un solo cargo').check();
    }
    await page.getByRole('textbox', { name: 'Código de verificación' }).fill(code);
  };

interface Way {
  fillIn: Step;
  pay: Step;
  /** Payments that are cancelled or fail: the step, the text that appears, and the page that is open then. */
  unpaid?: [done: Step, text: string, place: string][];
  /** Input that is refused, and the text that appears. */
  refused?: [fillIn: Step, text: string];
}
/** The payment methods. */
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
      [leaveAndReturn, 'Pagar con PayPal', SUMMARY],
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
  'pay in store': { fillIn: (page) => chooseStoreCredit(page, 'Pago en tienda'), pay: finish },
  'the store card': {
    fillIn: fillInStoreCard(CODE),
    pay: finish,
    refused: [fillInStoreCard('654321'), 'El código de verificación no es correcto'],
  },
  'a voucher': {
    // This only chooses the voucher. It is charged in the dialog that the summary opens, so a
    // cancelled or failed payment ends at the summary.
    fillIn: (page) => chooseStoreCredit(page, 'kzvale electrónico'),
    pay: inDialog('Pagar'),
    unpaid: [
      [inDialog('Cancelar'), 'Finalizar compra', SUMMARY],
      [inDialog('El vale falla'), 'El vale no se pudo cobrar', SUMMARY],
    ],
  },
};
