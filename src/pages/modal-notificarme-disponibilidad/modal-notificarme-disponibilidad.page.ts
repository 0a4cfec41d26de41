import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { ApiResourcesProvider } from '@services/api/resources';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { firstValueFrom } from 'rxjs';
import { surveyAddress } from './survey-address';

export interface NotifyMeNavParams {
  productBean?: CatalogEntryView;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    ModalNotificarmeDisponibilidadPage: NotifyMeNavParams;
  }
}

/** Shows the shop's form in which customers ask for a missing size. */
@Component({
  selector: 'page-modal-notificarme-disponibilidad',
  imports: [LoadStateComponent, PageHeaderComponent],
  template: `<page-header />
    <load-state [state]="state()" (retry)="load()"><div class="bone"></div></load-state>
    <!-- With its own origin, a page of the app itself could do whatever the app can. "sandbox" can't be bound. -->
    @if (isOfApp()) {
      <iframe
        title="encuestaTallas"
        sandbox="allow-scripts allow-forms"
        [class.waiting]="state() !== 'shown'"
        [src]="address()"
        (load)="state.set('shown')"
      ></iframe>
    } @else if (address()) {
      <iframe
        title="encuestaTallas"
        sandbox="allow-scripts allow-forms allow-same-origin"
        [class.waiting]="state() !== 'shown'"
        [src]="address()"
        (load)="state.set('shown')"
      ></iframe>
    }`,
  styles: `
    :host {
      justify-content: flex-start;
    }
    .bone {
      height: 50vh;
      margin: var(--gutter);
    }
    iframe {
      flex: 1;
      border: 0;
    }
    .waiting {
      visibility: hidden;
    }
  `,
})
export class ModalNotificarmeDisponibilidadPage implements OnInit {
  readonly params = input<NotifyMeNavParams>({});

  private readonly api = inject(ApiResourcesProvider);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly storeId = inject(GlobalVarsProvider).storeId!;

  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  private readonly form = signal<string | null>(null);
  protected readonly address = computed(() => {
    const form = this.form();
    return form && this.sanitizer.bypassSecurityTrustResourceUrl(form);
  });
  protected readonly isOfApp = computed(() => !!this.form()?.startsWith(`${location.origin}/`));

  ngOnInit(): void {
    void this.load();
  }

  protected async load(): Promise<void> {
    this.state.set('loading');
    const setting = await firstValueFrom(this.api.onlineStore('com.encuesta.tallas.url')).catch(() => null);
    const { productBean } = this.params();
    this.form.set(setting && productBean ? surveyAddress(setting, productBean, this.storeId) : null);
    if (!this.form()) this.state.set('failed');
  }
}
