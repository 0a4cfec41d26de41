import { Component, computed, effect, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { PaymentChoice } from '@services/payments/payment-choice';
import { FormFieldComponent } from '../form-field/form-field.component';
import { PickComponent } from '../pick/pick.component';

/** Lets the customer choose one of the chosen method's instalment plans. */
@Component({
  selector: 'plan-field',
  imports: [FormFieldComponent, PickComponent, ReactiveFormsModule],
  template: `<form-field label="seleccione-una-promocion">
    <pick title="promociones" [formControl]="control" [items]="items()" />
  </form-field>`,
})
export class PlanFieldComponent {
  private readonly choice = inject(PaymentChoice);
  protected readonly control = new FormControl<string | undefined>(undefined, { nonNullable: true });
  protected readonly items = computed(() => this.choice.plans().map(({ label, value }) => ({ text: label, value })));

  constructor() {
    effect(() => this.control.setValue(this.choice.plan()?.value, { emitEvent: false }));
    this.control.valueChanges.pipe(takeUntilDestroyed()).subscribe((value) => this.choice.wishPlan(value));
  }
}
