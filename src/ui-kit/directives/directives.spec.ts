/*
 * Tests directives of this folder through small host components in a real document. Each test
 * renders its host with `show`, fires the DOM events that a browser would, and compares the text
 * in the field, the value in the form or what the host heard. Constructed events don't edit a
 * field, so the tests change its text themselves before they fire `input`.
 */
import { Component, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Pickers } from '../components/picker/pickers';
import { BtnClickActiveDirective } from './btn-click-active.directive';
import { ButtonSelectorDirective } from './button-selector.directive';
import { ClickStopPropagationDirective } from './click-stop-propagation.directive';
import { PhoneNumberDirective } from './phone-number.directive';
import { TrimValueDirective } from './trim-value.directive';
import { TwoDigitDecimalNumberDirective } from './two-digit-decimal-number.directive';

/**
 * A timer runs after the promise callbacks that are already waiting, so by then the selector has
 * received its answer and emitted.
 */
const nextTurn = () => new Promise((done) => setTimeout(done));

async function show<T>(component: Type<T>) {
  const fixture = TestBed.createComponent(component);
  // Replaces the host of the test before. The host must be in the document, because focus and
  // listeners on `document` don't work for detached elements.
  document.body.replaceChildren(fixture.nativeElement);
  await fixture.whenStable();
  const find = <E extends HTMLElement = HTMLElement>(selector: string) =>
    fixture.nativeElement.querySelector(selector) as E;
  return { host: fixture.componentInstance, find, settled: () => fixture.whenStable() };
}

@Component({
  imports: [TrimValueDirective, ReactiveFormsModule],
  template: `<form [formGroup]="form">
    <input formControlName="name" />
    <input formControlName="empty" type="text" />
    <input formControlName="started" type="text" />
    <input formControlName="password" [type]="hidden" />
    <input formControlName="disabled" type="text" />
    <input formControlName="login" type="text" autocomplete="current-password" />
  </form>`,
})
class TrimHost {
  /**
   * Bound instead of written in the template, so the element gets its type only when Angular
   * applies the binding.
   */
  hidden = 'password';
  form = new FormGroup({
    name: new FormControl('  Ana '),
    empty: new FormControl(''),
    started: new FormControl(' Luz '),
    password: new FormControl(' a '),
    disabled: new FormControl({ value: ' b ', disabled: true }),
    login: new FormControl(' c '),
  });
}

it('trims the fields of a form, except for hidden passwords, that of a log-in and disabled fields', async () => {
  const { host, find } = await show(TrimHost);
  const { name, empty, started, password, disabled, login } = host.form.controls;
  // No event has been fired yet: ' Luz ' is already trimmed, '  Ana ' isn't. In the template the
  // name field differs by having no type attribute. Angular's text fields become touched on blur,
  // which this test never fires, so `touched` shows the work of the directive.
  expect([started.value, started.touched]).toEqual(['Luz', true]);
  expect([name.value, name.touched]).toEqual(['  Ana ', false]);
  for (const field of Object.keys(host.form.controls)) {
    // A real focusout bubbles, but a constructed one does so only when told to.
    find(`[formControlName=${field}]`).dispatchEvent(new Event('focusout', { bubbles: true }));
  }
  expect([name.value, name.touched]).toEqual(['Ana', true]);
  const field = find<HTMLInputElement>('[formControlName=password]');
  expect(field.type).toBe('password');
  // Three separate reasons to leave the blanks: the first field still hides its text, the second
  // control is disabled, and the third is a text field whose autocomplete is "current-password".
  expect([password.value, disabled.value, login.value]).toEqual([' a ', ' b ', ' c ']);
  // Changes the element alone. The bound value is still 'password', and Angular doesn't write a
  // binding again until its value changes.
  field.type = 'text'; // the user looks at it
  field.dispatchEvent(new Event('focusout', { bubbles: true }));
  expect(password.value).toBe('a');
  expect([empty.value, empty.touched]).toEqual(['', false]);
});

@Component({
  imports: [PhoneNumberDirective, ReactiveFormsModule, TrimValueDirective],
  template: `<form [formGroup]="form">
    <input type="tel" phone-number placeholder="000 000 0000" formControlName="phone" />
    <input type="tel" postal-code formControlName="zipCode" />
  </form>`,
})
class PhoneHost {
  /**
   * The stored number has its ten digits grouped unlike the placeholder, so both the shown text
   * and the form's value have to change at the start.
   */
  form = new FormGroup({ phone: new FormControl('55-1234 5678'), zipCode: new FormControl('') });
}

it('gives the form all digits of a telephone number, without the prefix of the country', async () => {
  const { host, find } = await show(PhoneHost);
  const field = find<HTMLInputElement>('input');
  const { phone } = host.form.controls;
  /** Does what a browser does: changes the text at the caret, then fires the event. */
  const edit = (text: string, from = field.value.length, to = from, inputType = 'insertText') => {
    // The directive places the caret only in the focused field.
    field.focus();
    // The mode 'end' leaves the caret behind the inserted text, where the directive expects it
    // when it counts the digits before it.
    field.setRangeText(text, from, to, 'end');
    field.dispatchEvent(new InputEvent('input', { inputType, bubbles: true }));
    return [field.value, field.selectionStart, phone.value];
  };
  expect([field.value, phone.value, phone.dirty]).toEqual(['551 234 5678', '5512345678', false]);

  // Removes the first 2. The three digits before the caret stay, so it ends up at 3 while the rest
  // is grouped anew.
  expect(edit('', 4, 5)).toEqual(['551 345 678', 3, '551345678']);
  // Typing the 2 at position 3 makes it the fourth digit. It moves behind the blank, and the caret
  // follows it to 5.
  expect(edit('2', 3)).toEqual(['551 234 5678', 5, '5512345678']);
  // Backspace hits only the blank, which would change no digit. The digit before it, the 1, goes
  // instead.
  expect(edit('', 3, 4, 'deleteContentBackward')).toEqual(['552 345 678', 2, '552345678']);

  for (const [text, digits] of [
    ['+52 55 1234 5678', '5512345678'],
    ['5215512345678', '5512345678'],
    ['045 (55) 1234-5678', '5512345678'],
    ['55-1234-567', '551234567'],
    ['+1 212 555 0100', '12125550100'],
  ]) {
    edit('', 0, field.value.length);
    // The 52 of 525512345678 is dropped because ten digits follow it. Nine digits, or a number
    // with the prefix 1, stay whole.
    expect(edit(text)[2]).toBe(digits); // pasted
    edit('', 0, field.value.length);
    // Typed key by key, a prefix can go only with the last key, as the pattern needs all ten
    // digits behind it.
    for (const key of text) edit(key);
    expect(phone.value).toBe(digits);
  }
  // A value set by the program comes in through `writeValue`, without an input event. The
  // directive drops the 01 and hands the remaining ten digits back to the control.
  phone.setValue('01 33 1020 4050');
  expect([field.value, phone.value]).toEqual(['331 020 4050', '3310204050']);
  // Some servers send a number instead of a text.
  phone.setValue(5512345678 as never);
  expect([field.value, phone.value]).toEqual(['551 234 5678', '5512345678']);
});

it('takes the five digits of a postal code, also if it is pasted with blanks', async () => {
  const { host, find } = await show(PhoneHost);
  const field = find<HTMLInputElement>('[postal-code]');
  // A field of type tel drops the line break by itself. The last text has a sixth digit, which
  // must be refused.
  for (const text of [' 06700', '06700\n', '067001']) {
    field.value = text;
    field.setSelectionRange(text.length, text.length);
    field.dispatchEvent(new InputEvent('input', { inputType: 'insertFromPaste', bubbles: true }));
    expect([field.value, host.form.value.zipCode]).toEqual(['06700', '06700']);
  }
});

@Component({
  imports: [TwoDigitDecimalNumberDirective],
  template: `<label app-two-digit-decimal-number><input (input)="heard = $any($event.target).value" /></label>`,
})
class AmountHost {
  /**
   * The directive sits on the label around the input, yet the input's own handler must end up with
   * the corrected text.
   */
  heard = '';
}

// A string in a row is one key, an object is text that arrives at once. Surplus decimals are cut,
// not rounded: 1,234.567 gives 1234.56.
it.each([
  ['keys', ['1', '2', '.', '3', '4', '5'], '12.34'],
  ['a second point', ['1', '.', '2', '.'], '1.2'],
  ['letters', ['1', 'e', '-', '2'], '12'],
  ['a leading zero or point', ['0', '.', '-', '7', '0'], '70'],
  ['a keyboard that inserts several characters at once', [{ data: '1.2.345' }], '1.23'],
  ['a pasted price', [{ data: '$1,234.567' }], '1234.56'],
])('accepts nothing but an amount: %s', async (_, inputs, amount) => {
  const { host, find } = await show(AmountHost);
  const field = find<HTMLInputElement>('input');
  for (const each of inputs) {
    const typed = typeof each === 'string';
    const data = typed ? each : each.data;
    const init = { data, inputType: typed ? 'insertText' : 'insertFromPaste', bubbles: true, cancelable: true };
    // `dispatchEvent` returns false when a handler has prevented the event. A browser would then
    // insert nothing and fire no `input`, so the step is skipped.
    if (!field.dispatchEvent(new InputEvent('beforeinput', init))) continue;
    field.value += data;
    field.dispatchEvent(new InputEvent('input', init));
  }
  expect([field.value, host.heard]).toEqual([amount, amount]);
});

@Component({
  imports: [ClickStopPropagationDirective],
  template: `<main click-stop-propagation>
    <a href="/otra"><b>link</b></a>
    <a class="call" href="tel:800">call</a>
    <form><button type="submit">send</button></form>
    <input type="checkbox" />
    <input type="file" />
  </main>`,
})
class LinkHost {}

it.each([
  ['a b', true],
  ['.call', false],
  ['button', false],
  ['[type=checkbox]', false],
  ['[type=file]', false],
])('a tap on %s is stopped from navigating: %s', async (selector, prevented) => {
  const { find } = await show(LinkHost);
  const tap = new MouseEvent('click', { bubbles: true, cancelable: true });
  let seen: boolean | undefined;
  // Listeners on one target run in the order they were added. This one reads the state before the
  // next one prevents the event for the page's sake, so it sees the directive's decision alone.
  document.addEventListener('click', (event) => (seen = event.defaultPrevented), { once: true });
  // Keeps the test page itself from navigating
  document.addEventListener('click', (event) => event.preventDefault(), { once: true });
  find(selector).dispatchEvent(tap);
  expect(seen).toBe(prevented);
});

@Component({
  imports: [BtnClickActiveDirective],
  template: `<div class="ion-page">
    <button class="btn-filtro" btn-click-active value="3" [setValue]="'4'" (onSelect)="chosen = $event">3</button>
    <button class="btn-filtro" btn-click-active value="4" [setValue]="'4'" (onSelect)="chosen = $event">4</button>
  </div>`,
})
class ScreenHost {
  chosen: unknown;
}

it('has one active filter button', async () => {
  const { host, find } = await show(ScreenHost);
  const active = () => [...document.querySelectorAll('.btn-active[disabled]')].map((button) => button.textContent);
  // The button whose value equals `setValue` starts out active, and nothing is emitted for that.
  expect([active(), host.chosen]).toEqual([['4'], undefined]);
  find('.btn-filtro').click();
  // Nothing is awaited after the click, so the class, the disabled state and the emitted value
  // must change at once.
  expect([active(), host.chosen]).toEqual([['3'], '3']);
});

@Component({
  imports: [ButtonSelectorDirective],
  template: `<button button-selector [options]="list" upper (selectedValue)="emitted.push($event)">Talla</button>`,
})
class PickerHost {
  emitted: unknown[] = [];
  list = { selectedValue: 'm', items: [{ text: 'chica', value: 'c', id: 7 }] };
}

it('emits the picked item, and keeps its value for the next time', async () => {
  // Answers with the first item it was given, which is the directive's copy. That is why the
  // emitted text is in capitals and the host's own isn't.
  const fromList = vi.fn(async ({ items }) => items[0]);
  // Has to come before `show`, since providers can't be changed once a component has been created.
  TestBed.configureTestingModule({ providers: [{ provide: Pickers, useValue: { fromList } }] });
  const { host, find } = await show(PickerHost);

  find('button').click();
  await nextTurn();
  expect(host.emitted).toEqual([{ text: 'CHICA', value: 'c', id: 7 }]);
  expect(host.list.selectedValue).toBe('c');
  expect(host.list.items[0].text).toBe('chica');
  fromList.mockResolvedValue(null);
  find('button').click();
  await nextTurn();
  // The second answer was null, a cancel. Without `emitOnCancel` it adds nothing to the list.
  expect(host.emitted).toHaveLength(1);
});
