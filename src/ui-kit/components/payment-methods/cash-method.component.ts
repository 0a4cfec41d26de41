import { Component } from '@angular/core';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** Nothing to fill in: only explains how to pay in cash. */
@Component({
  selector: 'cash-method',
  imports: [SafeHtmlPipe, TranslatePipe],
  template: `<h2>{{ 'instrucciones-de-pago' | translate }}</h2>
    <div class="prose" [innerHTML]="'contenido-instrucciones-de-pago' | translate | safeHtml"></div>
    <p class="sub">{{ 'tiempo-pago-efectivo' | translate }}</p>`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class CashMethodComponent {}
