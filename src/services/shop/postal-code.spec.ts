import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { facadeWith } from '../../testing/facade';
import { failure } from '../../testing/fake-http';
import { followPostalCode } from './postal-code';

const entry = (Asentamiento: string, Ciudad = '') => ({
  Asentamiento,
  Estado: 'Jalisco',
  Ciudad,
  Municipio: 'Zapopan',
});

function addressForm(zipCode = '', colonia = '', city = '') {
  const { http } = facadeWith();
  const form = new FormGroup({
    zipCode: new FormControl(zipCode),
    colonia: new FormControl(colonia),
    state: new FormControl(''),
    city: new FormControl(city),
  });
  const place = (answers: Record<string, unknown>) => {
    http.on('POST', 'address', ({ body }: { body: { zipcode: string } }) => answers[body.zipcode]);
    return TestBed.runInInjectionContext(() => followPostalCode(form));
  };
  const type = async (code: string) => {
    form.controls.zipCode.setValue(code);
    await settled();
  };
  return { http, form, place, type };
}
const settled = () => new Promise((resolve) => setTimeout(resolve, 20));

it('fills in the other fields, and returns the choices if there are several', async () => {
  const { form, place, type } = addressForm();
  const found = place({
    '45050': [entry('Chapalita')],
    '45051': [entry('Norte', 'Guadalajara'), entry('Sur', 'Guadalajara')],
  });
  await type('45050');
  expect(form.value).toEqual({ zipCode: '45050', colonia: 'Chapalita', state: 'Jalisco', city: 'Zapopan' });
  await type('45051');
  expect(form.value).toMatchObject({ colonia: '', state: 'Jalisco', city: '' });
  expect(found()).toMatchObject({ neighbourhoods: ['Norte', 'Sur'], cities: ['Guadalajara', 'Zapopan'] });
  await type('4505');
  expect([found(), form.value.state]).toEqual([null, '']);
});

it('keeps the neighbourhood and city of an address that is edited, and marks what it fills in as changed', async () => {
  const { form, place, type } = addressForm('C.P. 45051', 'Oriente', 'Guadalajara');
  place({ '45051': [entry('Norte', 'Guadalajara'), entry('Sur', 'Guadalajara')] });
  await settled();
  await type('45051'); // as the field shows it
  expect(form.value).toMatchObject({ colonia: 'Oriente', state: 'Jalisco', city: 'Guadalajara' });
  expect([form.controls.state.dirty, form.controls.city.dirty]).toEqual([true, false]);
});

it('chooses the stored neighbourhood again when its code is typed again, but not for another code', async () => {
  const { form, place, type } = addressForm('45051', 'Sur', 'Zapopan');
  place({ '45051': [entry('Norte'), entry('Sur')], '45052': [entry('Norte'), entry('Sur')] });
  await settled();
  for (const [code, colonia] of [
    ['4505', ''],
    ['45051', 'Sur'],
    ['45052', ''],
  ]) {
    await type(code);
    expect(form.value.colonia).toBe(colonia);
  }
});

it('looks up the same code again after a failure, and keeps the values of the address', async () => {
  const { http, form, place, type } = addressForm('45051', 'Sur', 'Guadalajara');
  const answers: Record<string, unknown> = { '45051': failure(500) };
  place(answers);
  await settled();
  expect(form.controls.zipCode.errors).toEqual({ zipCodeFail: true });
  answers['45051'] = [entry('Norte', 'Guadalajara'), entry('Sur', 'Guadalajara')];
  for (const _ of [1, 2]) await type('45051');
  expect([form.controls.zipCode.errors, http.sent('address').length]).toEqual([null, 2]);
  expect(form.value).toMatchObject({ colonia: 'Sur', city: 'Guadalajara' });
});

it('distinguishes an unknown code from a failed request, and ignores the response for an earlier code', async () => {
  const { form, place, type } = addressForm();
  let late = (_: unknown) => {};
  place({ '00123': [], '45050': failure(500), '45051': new Promise((resolve) => (late = resolve)) });
  await type('00123');
  expect(form.controls.zipCode.errors).toEqual({ zipCodeNotFound: true });
  await type('45050');
  expect(form.controls.zipCode.errors).toEqual({ zipCodeFail: true });
  await type('45051');
  await type('00123');
  late([entry('Tarde')]);
  await settled();
  expect(form.value.colonia).toBe('');
});
