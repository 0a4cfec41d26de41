/*
 * Shows and edits form controls that the parent passes in, so every change lands directly in the
 * parent's form. The customer number has no separate switch state: its control being enabled is
 * the answer to the distributor question, and the template reads that flag both for the toggle and
 * for showing the field. `setDistributor` is the one place that changes it. The card field depends
 * on a setting instead.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { TranslateProvider } from '@services/foundation/translate';
import type { CustomerNumberControls } from '@services/shop/customer-numbers';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { FormFieldComponent } from '../form-field/form-field.component';
import { InputTarjetaComponent } from '../input-tarjeta/input-tarjeta.component';
import { ToggleOptionsComponent } from '../toggle-options/toggle-options.component';

/** The fields for the number of the store card and, for voucher distributors, their customer number. */
@Component({
  selector: 'customer-number-fields',
  imports: [FormFieldComponent, InputTarjetaComponent, ReactiveFormsModule, ToggleOptionsComponent, TranslatePipe],
  template: `
    @if (takesCard()) {
      <form-field label="numero-de-tarjeta-clubkz" optional [reasons]="{ minlength: 'numero-tarjeta-invalida' }">
        <input-tarjeta
          [formControl]="controls().tarjetaClubKz"
          labelKeyTranslate="numero-de-tarjeta-clubkz"
          hiddenNumber
          placeholderEnabled
          placeholder="XXXX&nbsp;&nbsp;&nbsp;XXXX&nbsp;&nbsp;&nbsp;XXXX&nbsp;&nbsp;&nbsp;XXXX"
        />
      </form-field>
    }
    @let distributor = controls().numeroClienteKzVale;
    <fieldset>
      <legend>{{ 'eres-distribuidor-de-kzvales' | translate }}</legend>
      <toggle-options [checked]="distributor.enabled" (toggleChange)="setDistributor($event)" />
    </fieldset>
    @if (distributor.enabled) {
      <form-field label="numero-de-cliente">
        <input-tarjeta
          [formControl]="distributor"
          labelKeyTranslate="numero-de-cliente"
          placeholderEnabled
          placeholder=""
          [size]="100"
          [valueSize]="100"
        />
      </form-field>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class CustomerNumberFieldsComponent {
  /**
   * Owned by the parent. The names `tarjetaClubKz` and `numeroClienteKzVale` are read here and in
   * the template.
   */
  readonly controls = input.required<CustomerNumberControls>();

  private readonly translate = inject(TranslateProvider);
  /**
   * Decides only whether the card field is drawn. The control itself is neither reset nor disabled
   * here.
   */
  protected readonly takesCard = computed(() => this.translate.isActive('activo-estado-cuenta-razoz'));

  protected setDistributor(on: boolean): void {
    const { numeroClienteKzVale } = this.controls();
    // `reset` also marks the control as pristine, so `markAsDirty` must follow it; otherwise the
    // form would not see the toggle as a change by the user. It runs for both answers, so a number
    // typed earlier is dropped.
    numeroClienteKzVale.reset();
    numeroClienteKzVale.markAsDirty();
    // Angular leaves a disabled control out of the validation and the `value` of its group, so a
    // customer who isn't a distributor is not held up by this field.
    if (on) numeroClienteKzVale.enable();
    else numeroClienteKzVale.disable();
  }
}
