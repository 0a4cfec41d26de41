import { Component } from '@angular/core';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

@Component({
  selector: 'pay-in-store-method',
  imports: [SafeHtmlPipe, TranslatePipe],
  template: `<h2>{{ 'instrucciones-de-pago' | translate }}</h2>
    <div class="prose" [innerHTML]="'pasos-kzvale' | translate | safeHtml"></div>
    <p class="sub">{{ 'tiempo-pago-kzvale' | translate }}</p>`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PayInStoreMethodComponent {}
