/*
 * Tests the pick control inside real Angular forms, with the Pickers service replaced by an object
 * whose answers the test sets. The first test runs list, date and expiry picks through a cancelled
 * and then a successful round; the second follows the message for a required value.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { Pickers } from '../picker/pickers';
import { PickComponent } from './pick.component';

@Component({
  imports: [PickComponent, ReactiveFormsModule],
  template: `<form [formGroup]="form">
    <pick formControlName="size" [items]="['24', '25']" />
    <pick formControlName="sex" [items]="[{ text: 'Mujer', value: 'F' }]" />
    <pick formControlName="birth" date />
    <pick formControlName="expiry" expiry />
  </form>`,
})
class TestForm {
  readonly form = new FormGroup({
    size: new FormControl(''),
    sex: new FormControl('F'),
    birth: new FormControl('1991-04-18'),
    expiry: new FormControl('2027-05'),
  });
}

it('shows the picked value, and keeps it when a picker is cancelled', async () => {
  // The pickers read these fields at each call, so changing them later changes the answers. Null
  // stands for a cancelled sheet.
  const picked = { list: null as object | null, date: null as string | null, expiry: null as string | null };
  const pickers = {
    fromList: async () => picked.list,
    // Dates and expiries share one picker method, so the length tells them apart: "2027-05" has 7
    // characters, "1991-04-18" has 10.
    date: async ({ date }: { date: string }) => (date.length === 7 ? picked.expiry : picked.date),
  };
  TestBed.configureTestingModule({ providers: [{ provide: Pickers, useValue: pickers }] });
  const fixture = TestBed.createComponent(TestForm);
  await fixture.whenStable();
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  const tapAll = async () => {
    // The clicks don't wait for each other, which works because each control guards only its own
    // sheet.
    for (const button of buttons) button.click();
    await fixture.whenStable();
    return buttons.map((button) => button.textContent?.trim());
  };
  expect(await tapAll()).toEqual(['Selecciona uno', 'Mujer', '18/04/1991', '05 / 27']);
  // Cancelling still marks the controls as touched.
  expect(fixture.componentInstance.form.touched).toBe(true);

  Object.assign(picked, { list: { text: '25', value: '25' }, date: '2000-01-02', expiry: '2031-11' });
  // Both lists get the same answer. "25" isn't among the items of the second one, so its text
  // falls back to the value itself.
  expect(await tapAll()).toEqual(['25', '25', '02/01/2000', '11 / 31']);
  expect(fixture.componentInstance.form.value).toEqual({
    size: '25',
    sex: '25',
    birth: '2000-01-02',
    expiry: '2031-11',
  });
});

it('says that a value is required once the control was touched and there is something to pick', async () => {
  @Component({
    imports: [PickComponent, ReactiveFormsModule],
    template: `<pick needed [formControl]="place" [items]="items()" />`,
  })
  class TestPlace {
    readonly place = new FormControl('');
    readonly items = signal<string[]>([]);
  }
  TestBed.configureTestingModule({ providers: [{ provide: Pickers, useValue: {} }] });
  const fixture = TestBed.createComponent(TestPlace);
  const { place, items } = fixture.componentInstance;
  // Touched from outside, without opening the sheet; the message has to notice this too.
  place.markAsTouched();
  const message = async () => {
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).querySelector('em')?.textContent;
  };
  // With no items there is nothing to pick, so nothing is reported as missing.
  expect(await message()).toBeUndefined();
  items.set(['Roma (Norte)']);
  expect(await message()).toBe('Campo requerido');
  place.setValue('Roma (Norte)');
  expect(await message()).toBeUndefined();
});
