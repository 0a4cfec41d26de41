import { Component, input, linkedSignal, output } from '@angular/core';

/** A switch between "No" and "Sí". */
@Component({
  selector: 'toggle-options',
  template: `<label>
    <span>{{ leftText }}</span>
    <input type="checkbox" role="switch" [attr.aria-label]="rightText" [checked]="on()" (change)="turn($event)" />
    <span>{{ rightText }}</span>
  </label>`,
  styles: `
    label {
      display: inline-flex;
      align-items: center;
      gap: var(--s3);
      min-height: var(--touch);
      font-weight: var(--medium);
      cursor: pointer;
    }
  `,
})
export class ToggleOptionsComponent {
  readonly checked = input(false);
  readonly toggleChange = output<boolean>();

  readonly leftText = 'No';
  readonly rightText = 'Sí';

  protected readonly on = linkedSignal(this.checked);

  protected turn(event: Event): void {
    this.on.set((event.target as HTMLInputElement).checked);
    this.toggleChange.emit(this.on());
  }
}
