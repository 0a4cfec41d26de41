import { Component, computed, inject } from '@angular/core';
import { Sharing } from '@platform/sharing';
import { ApiCommerceProvider } from '@services/api/commerce';
import { TranslateProvider } from '@services/foundation/translate';
import { IconComponent } from '@ui-kit/components/icon/icon.component';

/** Opens a conversation with the current chain. Screens show and hide it through the utility service. */
@Component({
  selector: 'chat-button',
  imports: [IconComponent],
  template: `<button class="btn-whatsapp no-display" aria-label="Chat" (click)="openChat()">
    @if (icon(); as address) {
      <img [src]="address" alt="" />
    } @else {
      <app-icon name="chat" />
    }
  </button>`,
  styles: `
    .btn-whatsapp {
      position: absolute;
      right: 0;
      bottom: calc(var(--safe-bottom) + 50px + var(--s4));
      z-index: 4;
      width: 48px;
      height: 46px;
      padding-left: 4px;
      border-radius: var(--r-full) 0 0 var(--r-full);
      display: grid;
      place-items: center;
      background: var(--card);
      box-shadow: var(--float);
    }
    img {
      width: 24px;
      height: 24px;
    }
  `,
})
export class ChatButtonComponent {
  private readonly commerce = inject(ApiCommerceProvider);
  private readonly sharing = inject(Sharing);
  private readonly translate = inject(TranslateProvider);

  protected readonly icon = computed(() => this.translate.setting('url-icono-link-chat-whatsapp'));

  protected openChat(): void {
    const store = this.commerce.storeId;
    const number = this.translate.setting(`tel-chat-whatsapp-${store}`);
    if (number) void this.sharing.whatsapp(number, this.translate.instant(`mensaje-chat-whatsapp-${store}`));
  }
}
