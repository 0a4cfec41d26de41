import { Component, inject } from '@angular/core';
import { Device } from '@platform/device';
import { TranslateProvider } from '@services/foundation/translate';
import { ChainProvider } from '@services/shop/chain';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** Shown when this version of the app may no longer be used. The only button opens the app store. */
@Component({
  selector: 'page-modal-actualizar-app',
  imports: [TranslatePipe],
  template: `<div class="empty">
    <img [src]="picture()" alt="" />
    <h1 class="title">{{ 'actualiza-tu-aplicacion' | translate }}</h1>
    <p class="sub">{{ 'descarga-la-ultima-version' | translate }}</p>
    <button class="btn wide" (click)="openStore()">
      {{ (device.isIos ? 'ir-a-la-appstore' : 'ir-a-la-playstore') | translate }}
    </button>
  </div>`,
  styles: `
    :host {
      justify-content: center;
      background: var(--ground);
    }
    .btn {
      margin-top: var(--gutter);
    }
  `,
})
export class ModalActualizarAppPage {
  protected readonly device = inject(Device);
  protected readonly picture = inject(ChainProvider).emptyPicture;
  private readonly translate = inject(TranslateProvider);

  protected openStore(): void {
    this.device.openAppStore(this.translate.setting(this.device.isIos ? 'app-kz-id-ios' : 'app-kz-id-android') ?? '');
  }
}
