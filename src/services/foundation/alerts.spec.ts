/*
 * Tests the alerts with real `ion-alert` elements in the document. A call resolves only when its
 * alert has closed, so each test keeps the promise, waits for the open alert, dismisses it and
 * then awaits the promise.
 */
import { TestBed } from '@angular/core/testing';
import { SimpleAlertProvider } from './alerts';

/** Waits until the alert is completely open. Before that, it can't be dismissed. */
const shown = () =>
  vi.waitFor(
    () => {
      const alert = document.querySelector('ion-alert');
      expect(alert).toMatchObject({ presented: true });
      return alert!;
    },
    { timeout: 4000 },
  );

it('shows texts as plain text, never as HTML', async () => {
  const closed = TestBed.inject(SimpleAlertProvider).accept('<i>Hola</i>', '<img src=x onerror="alert(1)">');
  const alert = await shown();
  expect(alert.querySelector('img, i')).toBeNull();
  expect(alert.textContent).toContain('<i>Hola</i><img src=x onerror="alert(1)">');
  await alert.dismiss();
  await closed;
});

it('reports how the user answered a question', async () => {
  const alerts = TestBed.inject(SimpleAlertProvider);
  const answers: (string | null)[] = [];
  alerts.listenerAlertBtn.subscribe((answer) => answers.push(answer));
  for (const role of ['ok', 'cancel', 'backdrop']) {
    const asked = alerts.cancelOk('Quitar', '¿Seguro?');
    // Dismissing with a role stands in for a tap on the button with that role.
    await (await shown()).dismiss(undefined, role);
    await asked;
  }
  // No button has the role "backdrop", so it is reported as null.
  expect(answers).toEqual(['ok', 'cancel', null]);
});

it('opens one alert after a double tap, and only the first call gets the answer', async () => {
  const alerts = TestBed.inject(SimpleAlertProvider);
  const asked = [alerts.cancelOk('Quitar', '¿Seguro?'), alerts.cancelOk('Quitar', '¿Seguro?')];
  await (await shown()).dismiss(undefined, 'ok');
  // The second call waits for the same alert but gets null, so a double tap can't trigger the
  // action twice.
  expect(await Promise.all(asked)).toEqual(['ok', null]);
  expect(document.querySelector('ion-alert')).toBeNull();
});

it('does not show a message twice at the same time', async () => {
  const alerts = TestBed.inject(SimpleAlertProvider);
  const closed = [alerts.accept('Tienda', 'No hay'), alerts.accept('Tienda', 'No hay')];
  const alert = await shown();
  expect(document.querySelectorAll('ion-alert')).toHaveLength(1);
  // The texts are released when the alert starts to close, so the same message can be requested
  // again while the old one fades out.
  const fading = alert.onWillDismiss();
  void alert.dismiss();
  await fading;
  const again = alerts.accept('Tienda', 'No hay');
  await Promise.all(closed);
  await (await shown()).dismiss();
  await again;
});
