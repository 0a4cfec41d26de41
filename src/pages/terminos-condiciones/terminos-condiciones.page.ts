import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';

export interface TerminosCondicionesNavParams {
  title?: string;
  content?: string;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    TerminosCondicionesPage: TerminosCondicionesNavParams;
  }
}

@Component({
  selector: 'page-terminos-condiciones',
  imports: [IonContent, PageHeaderComponent, SafeHtmlPipe],
  template: `<page-header [title]="params().title ?? ''" />
    <ion-content><div class="prose" [innerHTML]="params().content ?? '' | safeHtml"></div></ion-content>`,
  styles: `
    .prose {
      padding: var(--gutter);
    }
  `,
})
export class TerminosCondicionesPage {
  readonly params = input<TerminosCondicionesNavParams>({});
}
