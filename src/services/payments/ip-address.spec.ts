import { TestBed } from '@angular/core/testing';
import { phone } from '@platform/phone';
import { PayuPaymentProvider } from './ip-address';

it('looks the public address up at once and whenever the app comes back', async () => {
  let answer = Response.error();
  vi.stubGlobal('fetch', async () => answer.clone());
  const cash = TestBed.inject(PayuPaymentProvider);
  await vi.waitFor(() => expect(cash.ipAddress).toEqual({ ip: '127.0.0.1' }));
  answer = Response.json({ ip: '189.0.0.7', city: 'Puebla' });
  phone.resume.next();
  await vi.waitFor(() => expect(cash.ipAddress).toEqual({ ip: '189.0.0.7', city: 'Puebla' }));
  answer = new Response('{}', { status: 503 });
  phone.resume.next();
  await vi.waitFor(() => expect(cash.ipAddress).toEqual({ ip: '127.0.0.1', city: 'Puebla' }));
});
