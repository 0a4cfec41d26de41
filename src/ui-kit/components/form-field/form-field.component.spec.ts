/*
 * Checks when a form field shows an error and which text it picks, with a real reactive form
 * around it. Each step changes a control, waits until the fixture is stable and reads the rendered
 * `em`. The first test follows the errors of one control, the second an error that belongs to the
 * whole group.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { FormFieldComponent } from './form-field.component';

@Component({
  imports: [FormFieldComponent, ReactiveFormsModule],
  template: `<form [formGroup]="form">
    <form-field label="nombre" [reasons]="{ minlength: 'Muy corto' }"><input formControlName="name" /></form-field>
    <form-field label="otra vez" [reasons]="{ different: 'No coincide' }"><input formControlName="again" /></form-field>
  </form>`,
})
class TestForm {
  readonly form = new FormGroup(
    { name: new FormControl('', [Validators.required, Validators.minLength(3)]), again: new FormControl('') },
    (form) => (form.get('name')?.value === form.get('again')?.value ? null : { different: true }),
  );
}

it('shows the message of the current error, and none for a valid value', async () => {
  const fixture = TestBed.createComponent(TestForm);
  const { name } = fixture.componentInstance.form.controls;
  const element = fixture.nativeElement as HTMLElement;
  const field = element.querySelector('input')!;
  const reason = async () => {
    await fixture.whenStable();
    const message = element.querySelector('em');
    // Without a message both sides are null, because `getAttribute` returns null for a missing
    // attribute.
    expect(field.getAttribute('aria-invalid')).toBe(message && 'true');
    expect(field.getAttribute('aria-describedby')).toBe(message && message.id);
    return message?.textContent;
  };
  expect(await reason()).toBeUndefined();
  // `setValue` from code leaves the control pristine, so the error (2 characters, 3 needed) shows
  // without a pause in typing.
  name.setValue('Li'); // filled in by the page
  expect(await reason()).toBe('Muy corto');
  // Fails `required`, but an empty field stays quiet until it is touched.
  name.setValue('');
  expect(await reason()).toBeUndefined();
  name.markAsTouched();
  expect(await reason()).toBe('Campo requerido');
  name.setValue('Li');
  expect(await reason()).toBe('Muy corto');
  name.setValue('Lía');
  expect(await reason()).toBeUndefined();
  // An error whose detail is a string is shown as that text, ahead of any dictionary key.
  name.setErrors({ server: 'Ya existe' });
  expect(await reason()).toBe('Ya existe');
  name.setErrors({ required: true });
  expect(await reason()).toBe('Campo requerido');
  // Setting a value runs the validators again, which replaces errors set by hand.
  name.setValue('Luz');
  expect(await reason()).toBeUndefined();
});

it('shows an error of the whole form at its field, and hides it when the other field is corrected', async () => {
  const fixture = TestBed.createComponent(TestForm);
  const { name, again } = fixture.componentInstance.form.controls;
  const reasons = async () => {
    await fixture.whenStable();
    return [...(fixture.nativeElement as HTMLElement).querySelectorAll('em')].map((reason) => reason.textContent);
  };
  // The two values differ now, but the second field is still empty and untouched.
  name.setValue('Lía');
  expect(await reasons()).toEqual([]);
  again.markAsTouched();
  again.setValue('Luz');
  expect(await reasons()).toEqual(['No coincide']);
  // Only the other control changes here, so the message can go only if the field also follows the
  // events of its group.
  name.setValue('Luz');
  expect(await reasons()).toEqual([]);
});
