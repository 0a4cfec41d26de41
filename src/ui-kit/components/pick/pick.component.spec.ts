import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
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
  const picked = { list: null as object | null, date: null as Date | null, expiry: null as string | null };
  const pickers = {
    fromList: async () => picked.list,
    date: async () => picked.date,
    expiry: async () => picked.expiry,
  };
  TestBed.configureTestingModule({ providers: [{ provide: Pickers, useValue: pickers }] });
  const fixture = TestBed.createComponent(TestForm);
  await fixture.whenStable();
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  const tapAll = async () => {
    for (const button of buttons) button.click();
    await fixture.whenStable();
    return buttons.map((button) => button.textContent?.trim());
  };
  expect(await tapAll()).toEqual(['Selecciona uno', 'Mujer', '18/04/1991', '05 / 27']);
  expect(fixture.componentInstance.form.touched).toBe(true);

  Object.assign(picked, { list: { text: '25', value: '25' }, date: new Date(2000, 0, 2), expiry: '2031-11' });
  expect(await tapAll()).toEqual(['25', '25', '02/01/2000', '11 / 31']);
  expect(fixture.componentInstance.form.value).toEqual({
    size: '25',
    sex: '25',
    birth: '2000-01-02',
    expiry: '2031-11',
  });
});

it('shows why a value is invalid, even one that the servers offer', async () => {
  @Component({
    imports: [PickComponent, ReactiveFormsModule],
    template: `<pick needed [formControl]="place" [reasons]="{ maxlength: 'largo' }" />`,
  })
  class TestPlace {
    readonly place = new FormControl('Roma', [Validators.pattern(/^[\w ]+$/), Validators.maxLength(9)]);
  }
  TestBed.configureTestingModule({ providers: [{ provide: Pickers, useValue: {} }] });
  const fixture = TestBed.createComponent(TestPlace);
  const messages: (string | undefined)[] = [];
  for (const name of ['Roma', 'Las Torres de Oriente', '(Roma)']) {
    fixture.componentInstance.place.setValue(name);
    await fixture.whenStable();
    messages.push((fixture.nativeElement as HTMLElement).querySelector('em')?.textContent?.trim());
  }
  expect(messages).toEqual([undefined, 'largo', 'El campo contiene caracteres no permitidos']);
});
