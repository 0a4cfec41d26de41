import { Directive } from '@angular/core';

/**
 * Keeps a tap on a link from taking the app away. Other handlers still get the tap and can open the address;
 * buttons, file fields and checkboxes work as ever, and so do calls and mails.
 */
@Directive({ selector: '[click-stop-propagation]', host: { '(click)': 'keep($event)' } })
export class ClickStopPropagationDirective {
  protected keep(event: Event): void {
    const link = (event.target as Element).closest('a[href], area[href]');
    if (link && !/^(tel|mailto):/i.test(link.getAttribute('href')!)) event.preventDefault();
  }
}
