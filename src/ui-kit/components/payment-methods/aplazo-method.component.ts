import { Component } from '@angular/core';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** Nothing to fill in: the customer accepts the plan on Aplazo's own page later. */
@Component({
  selector: 'aplazo-method',
  imports: [SafeHtmlPipe, TranslatePipe],
  template: `<h2>{{ 'instrucciones-de-pago-aplazo' | translate }}</h2>
    <div class="prose" [innerHTML]="'contenido-instrucciones-de-pago-aplazo' | translate | safeHtml"></div>`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class AplazoMethodComponent {}
