import { Component } from '@angular/core';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

@Component({
  selector: 'voucher-method',
  imports: [SafeHtmlPipe, TranslatePipe],
  template: `<h2>{{ 'instrucciones-de-pago' | translate }}</h2>
    <p>{{ 'descripcion-de-pago-kzvaleelectronico' | translate }}</p>
    <div class="prose" [innerHTML]="'pasos-clubkz-puntos' | translate | safeHtml"></div>`,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class VoucherMethodComponent {}
