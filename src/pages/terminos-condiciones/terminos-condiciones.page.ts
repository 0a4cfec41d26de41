import { Component, inject, input } from '@angular/core';
import { IonContent, ModalController } from '@ionic/angular';
import { BackButton } from '@platform/back-button';
import { PageStack } from '@services/foundation/navigation';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface TerminosCondicionesNavParams {
  title?: string;
  content?: string;
}

@Component({
  selector: 'page-terminos-condiciones',
  imports: [IonContent, SafeHtmlPipe, TranslatePipe],
  template: `<header class="bar">
      <button class="link" (click)="dismiss()">{{ 'cerrar' | translate }}</button>
      <h1>{{ params().title }}</h1>
      <span></span>
    </header>
    <ion-content><div class="prose" [innerHTML]="params().content ?? '' | safeHtml"></div></ion-content>`,
  styles: `
    .prose {
      padding: var(--gutter);
    }
  `,
})
export class TerminosCondicionesPage {
  readonly params = input<TerminosCondicionesNavParams>({});

  private readonly backButton = inject(BackButton);
  private readonly modals = inject(ModalController);
  private readonly stack = inject(PageStack, { optional: true });
  private releaseBack?: () => void;

  ionViewWillEnter(): void {
    this.releaseBack = this.backButton.take(() => this.dismiss());
  }
  ionViewWillLeave(): void {
    this.releaseBack?.();
  }

  protected async dismiss(): Promise<void> {
    if (await this.modals.getTop()) await this.modals.dismiss();
    else await this.stack?.pop();
  }
}
