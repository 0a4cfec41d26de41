import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { toggleErrorField } from '@services/shop/helper/forms';
import { FormFieldComponent } from './form-field.component';

@Component({
  imports: [FormFieldComponent, ReactiveFormsModule],
  template: `<form [formGroup]="form">
    <form-field label="nombre" [reasons]="{ minlength: 'Muy corto' }"><input formControlName="name" /></form-field>
  </form>`,
})
class TestForm {
  readonly form = new FormGroup({ name: new FormControl('', [Validators.required, Validators.minLength(3)]) });
}

it('says why a value is not taken, each time the right reason', async () => {
  const fixture = TestBed.createComponent(TestForm);
  const { name } = fixture.componentInstance.form.controls;
  const reason = async () => {
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).querySelector('em')?.textContent;
  };
  expect(await reason()).toBeUndefined();
  name.markAsTouched();
  expect(await reason()).toBe('Campo requerido');
  name.setValue('Li');
  expect(await reason()).toBe('Muy corto');
  name.setValue('Lía');
  expect(await reason()).toBeUndefined();
  name.setErrors({ server: 'Ya existe' });
  expect(await reason()).toBe('Ya existe');
  toggleErrorField(fixture.componentInstance.form, 'name', true, 'required');
  expect(await reason()).toBe('Campo requerido');
  name.setValue('Luz');
  expect(await reason()).toBeUndefined();
});
