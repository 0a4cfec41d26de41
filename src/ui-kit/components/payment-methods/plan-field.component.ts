import { Component, computed, effect, inject, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import type { InstallmentOption } from '@services/api/records/payment';
import { toCents } from '@services/foundation/values';
import { PaymentChoice } from '@services/payments/payment-choice';
import { FormFieldComponent } from '../form-field/form-field.component';
import { PickComponent } from '../pick/pick.component';

/** A list of the instalment plans that the amount allows. The first is selected, also whenever the amount changes. */
@Component({
  selector: 'plan-field',
  imports: [FormFieldComponent, PickComponent, ReactiveFormsModule],
  template: `<form-field label="seleccione-una-promocion">
    <pick title="promociones" [formControl]="control()" [items]="items()" />
  </form-field>`,
})
export class PlanFieldComponent {
  readonly plans = input.required<readonly InstallmentOption[]>();
  /** Receives the `value` of the selected plan. */
  readonly control = input.required<FormControl<string>>();

  private readonly choice = inject(PaymentChoice);
  protected readonly items = computed(() =>
    this.plans()
      .filter(({ min }) => this.choice.cents() >= toCents(min))
      .map(({ label, value }) => ({ text: label, value })),
  );

  constructor() {
    effect(() => this.control().setValue(this.items()[0]?.value ?? ''));
  }
}
