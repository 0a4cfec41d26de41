import { Component, input } from '@angular/core';

/** The circle of a radio button. Its text is on the button around it. */
@Component({
  selector: 'big-radio-btn',
  template: `@if (status() === 'checked') {
      <span class="btn-checked"><span class="btn-center"></span></span>
    } @else if (status() === 'unchecked') {
      <span class="btn-unchecked"></span>
    }`,
  styles: `
    .btn-unchecked,
    .btn-checked {
      display: grid;
      place-items: center;
      width: 26px;
      height: 26px;
      border-radius: var(--r-full);
      box-shadow: inset 0 0 0 2px var(--ink-2);
    }
    .btn-checked {
      background: var(--accent);
      box-shadow: inset 0 0 0 2px var(--accent-ink);
    }
    .btn-center {
      width: 10px;
      height: 10px;
      border-radius: var(--r-full);
      background: var(--on-accent);
      animation: pop var(--calm) var(--spring);
    }
  `,
})
export class BigRadioBtnComponent {
  readonly status = input('unchecked');
}
