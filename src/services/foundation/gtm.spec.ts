/*
 * Sends one event through the real name and value checks, with a spy in place of the analytics
 * call.
 */
import { TestBed } from '@angular/core/testing';
import { Analytics } from '@platform/analytics';
import { GlobalVarsProvider } from './global-vars';
import { EventClickComponentQRUseCase } from './gtm';
import { TranslateProvider } from './translate';

it('sends only events that the analytics service accepts, and adds the chain to each', () => {
  const texts: Record<string, string> = { 'activo-tag-gtm-9': '1', 'une-nombre-1': 'quenforta' };
  TestBed.inject(TranslateProvider).begin(texts);
  // Looks the key up at each call, so changing `texts` later also changes the switch.
  vi.spyOn(TestBed.inject(TranslateProvider), 'isOn').mockImplementation((key) => texts[key] === '1');
  const sent = vi.spyOn(TestBed.inject(Analytics), 'logEvent');
  Object.assign(TestBed.inject(GlobalVarsProvider), { storeId: '1', versionApp: '9' });
  const event = TestBed.inject(EventClickComponentQRUseCase);
  event.setPayload({ nombre_tienda_fisica: 'Plaza Mirador' });

  // Too short, with a dot, and one over the limit of 40.
  for (const name of ['a', 'a.b', 'x'.repeat(41)]) event.logEvent(name);
  // Null counts as empty text, and 101 is one over the limit.
  for (const value of ['', null, 'x'.repeat(101)]) event.logEvent('scan', { value });
  expect(sent).not.toHaveBeenCalled();

  event.log();
  // The first field was kept by `setPayload`, the second is added by `log`.
  expect(sent).toHaveBeenCalledWith('click_component_qr', {
    nombre_tienda_fisica: 'Plaza Mirador',
    nombre_une: 'quenforta',
  });

  texts['activo-tag-gtm-9'] = '0';
  event.log();
  expect(sent).toHaveBeenCalledTimes(1);
});
