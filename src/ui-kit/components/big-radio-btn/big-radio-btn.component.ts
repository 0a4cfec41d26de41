import { Component, input } from '@angular/core';

/** The mark of a choice, chosen or not. The button that it stands on says what is chosen. */
@Component({
  selector: 'big-radio-btn',
  template: `@if (status() === 'checked') {
      <span class="btn-checked"><span class="btn-center"></span></span>
    } @else if (status() === 'unchecked') {
      <span class="btn-unchecked"></span>
    }`,
})
export class BigRadioBtnComponent {
  readonly status = input('unchecked');
}
