import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ChainProvider } from '@services/shop/chain';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';

/** Stands in for every screen that isn't built yet, and says which one that is. */
@Component({
  selector: 'page-not-built',
  imports: [IonContent, PageHeaderComponent],
  template: `<page-header />
    <ion-content>
      <div class="empty">
        <img [src]="emptyPicture()" alt="" />
        <h1 class="title">Esta pantalla aún no está lista</h1>
        <p class="sub">{{ params().page }}</p>
      </div>
    </ion-content>`,
  styles: `
    .empty {
      padding-top: var(--s6);
    }
  `,
})
export class NotBuiltPage {
  readonly params = input.required<{ page: string }>();

  protected readonly emptyPicture = inject(ChainProvider).emptyPicture;
}
