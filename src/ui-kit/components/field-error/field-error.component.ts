/*
 * Links an error message to its form control through ARIA attributes for as long as the message
 * exists. The control is looked up once, after the first render, and kept so that destroying the
 * message can undo both attributes.
 */
import { afterNextRender, Component, ElementRef, inject, type OnDestroy } from '@angular/core';
import { IconComponent } from '../icon/icon.component';

const CONTROLS = 'input, textarea, button';
/**
 * Shared by all instances, which gives each message its own id on the page.
 */
let count = 0;

/** Says why the value of the field just before it is invalid. Screen readers read it with that field. */
@Component({
  selector: 'em[field-error]',
  imports: [IconComponent],
  template: `<app-icon name="alert" small /><ng-content />`,
  host: { class: 'problem', '[id]': 'id' },
})
export class FieldErrorComponent implements OnDestroy {
  protected readonly id = `field-error-${++count}`;
  private readonly host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private field?: Element | null;

  constructor() {
    afterNextRender(() => {
      // The neighbour may be the control itself or an element around it, such as the label in
      // `FormFieldComponent`; then its first match counts. Without a neighbour or a match, nothing
      // is marked.
      const before = this.host.previousElementSibling;
      this.field = before?.matches(CONTROLS) ? before : before?.querySelector(CONTROLS);
      this.field?.setAttribute('aria-invalid', 'true');
      this.field?.setAttribute('aria-describedby', this.id);
    });
  }

  ngOnDestroy(): void {
    this.field?.removeAttribute('aria-invalid');
    this.field?.removeAttribute('aria-describedby');
  }
}
