import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FeatureLink } from '@services/shop/feature-links';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';

export interface ContentModalNavParams {
  /** If the content has sections for several features, only the section of this one is shown. */
  name?: FeatureLink | '';
  /** Markup written by the shop. */
  content: string | null;
  /** Inline styles for the element that contains the markup. */
  paramsStyle?: Record<string, string>;
  title?: string;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    ModalLinksCaracteristicasProductoPage: ContentModalNavParams;
  }
}

/** The ids of the sections in the shop's markup. */
const SECTIONS: Record<string, string> = {
  [FeatureLink.DELIVERY]: 'modal_entregas',
  [FeatureLink.RETURNS]: 'modal_cambios',
  [FeatureLink.PAYMENT]: 'modal_formas',
};

/** Shows a text of the shop: about a product feature, the privacy notice or the terms. */
@Component({
  selector: 'page-modal-links-caracteristicas-producto',
  imports: [IonContent, PageHeaderComponent, SafeHtmlPipe],
  template: `<page-header [title]="params().title ?? ''" />
    <ion-content>
      <div
        class="prose slot"
        [attr.data-section]="section()"
        [style]="params().paramsStyle"
        [innerHTML]="params().content | safeHtml"
      ></div>
    </ion-content>`,
  styles: `
    page-modal-links-caracteristicas-producto ion-content {
      --padding-top: var(--s3);
    }
    .slot {
      padding: var(--s3) var(--gutter) var(--gutter);
    }
    .slot :is(#modal_entregas, #modal_cambios, #modal_formas) {
      display: none;
    }
    .slot[data-section='modal_entregas'] #modal_entregas,
    .slot[data-section='modal_cambios'] #modal_cambios,
    .slot[data-section='modal_formas'] #modal_formas {
      display: block !important;
      margin-top: 0;
    }
  `,
  // The styles must also apply to the markup from the server.
  encapsulation: ViewEncapsulation.None,
})
export class ModalLinksCaracteristicasProductoPage {
  readonly params = input.required<ContentModalNavParams>();

  protected readonly section = computed(() => SECTIONS[this.params().name ?? '']);
}
