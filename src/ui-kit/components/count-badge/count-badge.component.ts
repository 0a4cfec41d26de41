import { Component, input } from '@angular/core';

/** A small number at the corner of a button; hidden at 0. Screen readers get it from the `aria-label` of the button. */
@Component({
  selector: 'count-badge',
  template: `@if (count(); as count) {
    <span aria-hidden="true">{{ count > 99 ? '99+' : count }}</span>
  }`,
  // The badge lies over the icon, so the host element must not take up space in the button
  styles: `
    :host {
      display: contents;
    }
    span {
      position: absolute;
      top: 1px;
      right: -3px;
      min-width: calc(1em + 7px);
      padding: 0 5px;
      border-radius: var(--r-full);
      background: var(--accent);
      color: var(--on-accent);
      font-size: var(--text-xs);
      font-weight: var(--bold);
      line-height: calc(1em + 7px);
      text-align: center;
      box-shadow: 0 0 0 2px var(--card);
      animation: pop var(--calm) var(--spring);
    }
  `,
})
export class CountBadgeComponent {
  readonly count = input.required<number>();
}
