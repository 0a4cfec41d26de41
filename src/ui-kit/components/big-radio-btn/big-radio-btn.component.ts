import { Component, input } from '@angular/core';

/** The circle of a radio button. Its text is on the button around it. */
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
