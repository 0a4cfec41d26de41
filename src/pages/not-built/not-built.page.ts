import { Component, inject, input } from '@angular/core';
import { IonContent, ModalController } from '@ionic/angular';
import { ChainProvider } from '@services/shop/chain';
import { PageStack } from '@services/foundation/navigation';
import { StoreTabsProvider } from '@services/foundation/store-tabs';
import { IconComponent } from '@ui-kit/components/icon/icon.component';

/** Stands in for every screen that isn't built yet, and says which one that is. */
@Component({
  selector: 'page-not-built',
  imports: [IonContent, IconComponent],
  template: `<header class="bar">
      <button class="tap" aria-label="Volver" (click)="leave()"><app-icon name="back" /></button>
      <span></span>
      <span></span>
    </header>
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
  private readonly stack = inject(PageStack, { optional: true });
  private readonly modals = inject(ModalController);
  private readonly storeTabs = inject(StoreTabsProvider);

  protected async leave(): Promise<void> {
    if (!this.stack) await this.modals.dismiss();
    // The first page of another tab has nothing behind it: back is the store then, as with the phone's own button
    else if ((await this.stack.canGoBack()) || !this.storeTabs.selectHome()) await this.stack.pop();
  }
}
