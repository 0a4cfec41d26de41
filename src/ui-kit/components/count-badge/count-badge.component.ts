import { Component, input } from '@angular/core';

/** A small number at the corner of a button; hidden at 0. Screen readers get it from the `aria-label` of the button. */
@Component({
  selector: 'count-badge',
  template: `@if (count(); as count) {
    <span class="badge" aria-hidden="true">{{ count > 99 ? '99+' : count }}</span>
  }`,
  // The badge lies over the icon, so the host element must not take up space in the button
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class CountBadgeComponent {
  readonly count = input.required<number>();
}
