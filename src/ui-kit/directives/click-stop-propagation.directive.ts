import { Directive } from '@angular/core';

/**
 * Stops the links inside it from navigating away from the app. Other click handlers still run and can open the address.
 * Buttons, file fields and checkboxes work as usual, and so do links for calls and e-mails.
 */
@Directive({ selector: '[click-stop-propagation]', host: { '(click)': 'keep($event)' } })
export class ClickStopPropagationDirective {
  protected keep(event: Event): void {
    const link = (event.target as Element).closest('a[href], area[href]');
    if (link && !/^(tel|mailto):/i.test(link.getAttribute('href')!)) event.preventDefault();
  }
}
