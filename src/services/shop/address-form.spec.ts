import { TestBed } from '@angular/core/testing';
import { addressForm, contactOf, formValueOf } from './address-form';

it('sends every field of the form, and fills the form with the same values when the address is edited', () => {
  const form = TestBed.runInInjectionContext(addressForm);
  const typed = Object.fromEntries(Object.keys(form.controls).map((name) => [name, `the ${name}`]));
  form.setValue(typed as ReturnType<typeof form.getRawValue>);
  const saved = contactOf(form);
  expect(formValueOf(saved)).toEqual(typed);

  const before = {
    ...saved,
    addressId: '7',
    addressLine: ['', '', 'XAXX010101000'],
    attributes: [{ key: 'a', value: '1' }],
  };
  const edited = contactOf(form, before);
  expect([edited.addressId, edited.addressLine?.[2]]).toEqual(['7', 'XAXX010101000']);
  expect(edited.attributes).toEqual([{ key: 'a', value: '1' }, ...saved.attributes!]);
});
