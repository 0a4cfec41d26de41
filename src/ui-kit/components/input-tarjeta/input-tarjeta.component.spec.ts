/*
 * Drives the card number field through its real input element and checks the grouped text on the
 * screen together with the digits that `numeroFinal` emits. `create` sets the inputs, records the
 * emissions and hands out `edit` and `type`, which change the text at the caret before they fire
 * the event, as a browser does. The list of emissions is new for each component, so its length
 * also proves that refused input emits nothing.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { InputTarjetaComponent, type InputTarjetaEvent } from './input-tarjeta.component';

async function create(inputs: Record<string, unknown> = {}) {
  const fixture = TestBed.createComponent(InputTarjetaComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const emitted: string[] = [];
  fixture.componentInstance.numeroFinal.subscribe((number) => emitted.push(number));
  // Only an element in the document can have the focus, and the component moves the caret only in
  // the focused field. Replacing the children also removes the element of the test before.
  document.body.replaceChildren(fixture.nativeElement);
  await fixture.whenStable();
  const field = fixture.nativeElement.querySelector('input') as HTMLInputElement;
  /** Does what a browser does: changes the text at the caret, then fires the event. */
  const edit = async (text: string, inputType = 'insertText', from = field.value.length, to = from) => {
    field.focus();
    // "end" leaves the caret behind the new text, which is where the component splits the field
    // into digits before and after.
    field.setRangeText(text, from, to, 'end');
    field.dispatchEvent(new InputEvent('input', { inputType, bubbles: true }));
    await fixture.whenStable();
  };
  const type = async (text: string) => {
    for (const key of text) await edit(key);
  };
  return { fixture, field, emitted, edit, type };
}

it('groups the typed digits, and refuses letters and extra digits', async () => {
  const { field, emitted, type } = await create();
  await type('4242a4242 4242 42427');
  expect(field.value).toBe('4242  4242  4242  4242');
  // Of the 20 keys, the letter, the two spaces and the seventeenth digit change nothing, so they
  // emit nothing.
  expect(emitted).toHaveLength(16);
  expect(emitted.at(-1)).toBe('4242424242424242');
});

it('keeps the digits behind the caret when one is typed before them', async () => {
  const { field, emitted, edit } = await create({ value: '123456789', size: 10 });
  expect(emitted).toEqual([]);
  await edit('0', 'insertText', 2);
  expect([field.value, field.selectionStart, emitted.at(-1)]).toEqual(['1203  4567  89', 3, '1203456789']);
  // Eight digits are now behind the caret, which leaves room for 10 - 8 = 2 before it: "125" is
  // cut back to "12".
  await edit('5', 'insertText', 2);
  expect([field.value, emitted.length]).toEqual(['1203  4567  89', 1]);
});

// The gap in "1234  5678" is at positions 4 and 5. Only one space is removed, so the component
// itself deletes the 4 before the caret or the 5 behind it.
it.each([
  ['deleteContentBackward', 5, 6, '1235  678'],
  ['deleteContentForward', 4, 5, '1234  678'],
])('deletes the digit beside a gap together with the gap: %s', async (inputType, from, to, shown) => {
  const { field, edit } = await create({ value: '12345678' });
  await edit('', inputType, from, to);
  expect(field.value).toBe(shown);
});

it('masks the first twelve digits, but emits them all', async () => {
  const { field, emitted, edit, type } = await create({ value: '4242 4242 4242 5678', hiddenNumber: true });
  expect([field.value, emitted]).toEqual(['XXXX  XXXX  XXXX  5678', []]);
  await edit('', 'deleteContentBackward', 21, 22);
  await type('9');
  await type('x');
  expect([field.value, emitted]).toEqual(['XXXX  XXXX  XXXX  5679', ['424242424242567', '4242424242425679']]);
  // Two "X" go and 14 signs stay behind the caret, so the last 14 of the 16 digits are kept.
  await edit('', 'deleteContentBackward', 0, 2);
  expect(emitted.at(-1)).toBe('42424242425679');
});

it('reads what the phone fills in', async () => {
  const { field, emitted } = await create({ size: 6, valueSize: 6 });
  field.value = '123456';
  field.dispatchEvent(new Event('change'));
  expect([field.value, emitted]).toEqual(['123456', ['123456']]);
});

it('is emptied by a paste, and takes the next typed digit', async () => {
  const { field, emitted, type } = await create({ value: '4242' });
  const paste = new Event('paste', { cancelable: true });
  field.dispatchEvent(paste);
  expect([paste.defaultPrevented, field.value, emitted]).toEqual([true, '', ['']]);
  await type('5');
  expect([field.value, emitted.at(-1)]).toEqual(['5', '5']);
});

it('can be filled and cleared by the page', async () => {
  const events = new Subject<InputTarjetaEvent>();
  const { fixture, field, emitted } = await create({ size: 6, valueSize: 6, events });
  // A `Subject` doesn't repeat old values, so this works only because `create` has waited for the
  // component to subscribe.
  events.next({ evento: 'onSMSArrive', value: '654321' });
  await fixture.whenStable();
  expect(field.value).toBe('654321');
  events.next({ evento: 'onSMSArrive', value: '' });
  await fixture.whenStable();
  expect([field.value, emitted]).toEqual(['', ['654321', '']]);
  fixture.destroy();
  expect(events.observed).toBe(false);
});
