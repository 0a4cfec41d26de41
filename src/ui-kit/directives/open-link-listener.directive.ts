import { Directive, inject } from '@angular/core';
import { OpenLinkProvider } from '@services/foundation/open-link';

/** Opens the links in the caption of a social post. Their address is in `data-link`, not in `href`. */
@Directive({ selector: '[open-link-listener]', host: { '(click)': 'open($event)' } })
export class OpenLinkListenerDirective {
  private readonly links = inject(OpenLinkProvider);

  protected open(event: Event): void {
    const address = (event.target as Element).closest('.twtr-hyperlink')?.getAttribute('data-link');
    if (address) this.links.toUrl(address);
  }
}
