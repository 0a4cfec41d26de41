import { afterNextRender, Component, ElementRef, inject, signal } from '@angular/core';
import { IconComponent } from '../icon/icon.component';

/**
 * Shows and hides the password in the field before it:
 *
 *     <span class="box">
 *       <input type="password" formControlName="…" />
 *       <button password-eye aria-label="Mostrar contraseña"></button>
 *     </span>
 */
@Component({
  selector: 'button[password-eye]',
  imports: [IconComponent],
  template: `<app-icon name="eye" />`,
  styles: `
    :host([aria-pressed='true']) {
      color: var(--accent-ink) !important;
    }
  `,
  host: {
    type: 'button',
    class: 'tap',
    '[attr.aria-pressed]': 'shown()',
    // Keeps the focus in the field, so that the on-screen keyboard stays open.
    '(mousedown)': '$event.preventDefault()',
    '(click)': 'toggle()',
  },
})
export class PasswordEyeComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly shown = signal(false);

  constructor() {
    // The label is around both, so the name of this button would be read as a part of the field's name.
    afterNextRender(() => (this.field.ariaLabel = this.host.closest('label')!.firstElementChild!.textContent.trim()));
  }

  protected toggle(): void {
    this.shown.update((shown) => !shown);
    this.field.type = this.shown() ? 'text' : 'password';
  }

  private get field(): HTMLInputElement {
    return this.host.previousElementSibling as HTMLInputElement;
  }
}
