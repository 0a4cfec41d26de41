import {
  afterEveryRender,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { Sharing } from '@platform/sharing';
import { ApiCommerceProvider } from '@services/api/commerce';
import { TranslateProvider } from '@services/foundation/translate';
import { chatButtonShown } from '@services/shop/helper/screen-effects';
import { IconComponent } from '@ui-kit/components/icon/icon.component';

/** Higher than this, in pixels, is a tile: enough of it stays free beside the button. */
const TILE = 90;
/** Milliseconds without a scroll or a change on the page. */
const STILL = 150;

/**
 * Opens a conversation with the current chain. Screens show and hide it through the utility service. Where a link or a
 * button comes under it, it keeps to the edge.
 */
@Component({
  selector: 'chat-button',
  imports: [IconComponent],
  template: `<button
    class="btn-whatsapp"
    [class.no-display]="!shown()"
    [class.aside]="aside()"
    aria-label="Chat"
    (click)="openChat()"
    #button
  >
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
      transition:
        width var(--calm) var(--ease),
        padding var(--calm) var(--ease);
    }
    .aside {
      width: var(--gutter);
      padding: 0;
    }
    .aside > * {
      transform: scale(0.75);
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

  private readonly button = viewChild.required<ElementRef<HTMLElement>>('button');
  protected readonly shown = chatButtonShown;
  protected readonly aside = signal(false);

  constructor() {
    let pause: ReturnType<typeof setTimeout> | undefined;
    // Measuring makes the browser lay out the page at once: that waits until nothing moves.
    const settle = () => {
      clearTimeout(pause);
      pause = setTimeout(look, STILL);
    };
    const look = () => {
      if (!this.shown()) return;
      this.aside.set(this.isOverControl());
      for (const content of document.querySelectorAll('ion-content')) {
        void content.getScrollElement?.().then((element) => element.addEventListener('scroll', settle));
      }
    };
    afterEveryRender({ read: settle });
    inject(DestroyRef).onDestroy(() => clearTimeout(pause));
  }

  private isOverControl(): boolean {
    const button = this.button().nativeElement;
    const { right, top, bottom } = button.getBoundingClientRect();
    return [top, (top + bottom) / 2, bottom].some((y) =>
      document.elementsFromPoint(right - 44, y).some((element) => {
        const control = element.closest<HTMLElement>('a, button');
        return control && control !== button && control.offsetHeight < TILE;
      }),
    );
  }

  protected openChat(): void {
    const store = this.commerce.storeId;
    const number = this.translate.setting(`tel-chat-whatsapp-${store}`);
    if (number) void this.sharing.whatsapp(number, this.translate.instant(`mensaje-chat-whatsapp-${store}`));
  }
}
