import { Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { isValidHttpUrl } from '@services/foundation/values';

export interface PdfViewModalNavParams {
  srcPdf?: string;
}

@Component({
  selector: 'page-pdf-view-modal',
  template: `<header class="bar">
      <span></span>
      <h1>pdf-view-modal</h1>
      <span></span>
    </header>
    @if (address(); as src) {
      <iframe [src]="src" title="PDF"></iframe>
    }`,
  styles: `
    :host {
      justify-content: flex-start;
    }
    iframe {
      flex: 1;
      border: 0;
    }
  `,
})
export class PdfViewModalPage {
  readonly params = input<PdfViewModalNavParams>({});
  private readonly sanitizer = inject(DomSanitizer);

  protected readonly address = computed(() => {
    const { srcPdf } = this.params();
    return srcPdf && isValidHttpUrl(srcPdf) ? this.sanitizer.bypassSecurityTrustResourceUrl(srcPdf) : null;
  });
}
