import { Component, computed, input } from '@angular/core';
import { formatNumber } from '@services/foundation/values';

/** An amount with small, raised cents. Read aloud or copied it is still "$1,649.00". */
@Component({
  selector: 'app-money',
  template: `{{ parts()[0] }}<small>{{ parts()[1] }}</small>`,
  styles: `
    :host {
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }
    small {
      margin-left: 1px;
      font-size: 0.64em;
      letter-spacing: 0;
      vertical-align: 0.42em;
    }
  `,
  host: { role: 'text' }, // Without it, iPhones read the cents as a text of their own.
})
export class MoneyComponent {
  readonly amount = input.required<string | number | null | undefined>();

  protected readonly parts = computed(() => {
    const text = formatNumber(this.amount());
    return [text.replace(/\..*/, ''), text.match(/\..*/)?.[0] ?? ''];
  });
}
