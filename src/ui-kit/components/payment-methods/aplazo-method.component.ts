import { Component } from '@angular/core';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** The plan is agreed on Aplazo's own page, from the summary. */
@Component({
  selector: 'aplazo-method',
  imports: [SafeHtmlPipe, TranslatePipe],
  template: `<h3>{{ 'instrucciones-de-pago-aplazo' | translate }}</h3>
    <div class="prose" [innerHTML]="'contenido-instrucciones-de-pago-aplazo' | translate | safeHtml"></div>`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class AplazoMethodComponent {}
