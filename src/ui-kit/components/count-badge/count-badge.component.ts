import { Component, input } from '@angular/core';

/** A small number at the corner of a button; nothing at 0. The button's own `aria-label` says what it counts. */
@Component({
  selector: 'count-badge',
  template: `@if (count(); as count) {
    <span class="badge" aria-hidden="true">{{ count > 99 ? '99+' : count }}</span>
  }`,
  // Only the badge itself, which lies over the icon, takes part in the button's layout
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class CountBadgeComponent {
  readonly count = input.required<number>();
}
