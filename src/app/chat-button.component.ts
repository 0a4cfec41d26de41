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
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { chatButtonShown } from '@services/shop/chat-button';
import { IconComponent } from '@ui-kit/components/icon/icon.component';

/** Links and buttons higher than this, in pixels, may be covered: enough of them stays free to tap. */
const LARGE_CONTROL = 90;
/** Milliseconds to wait after the last scroll or change on the page. */
const SETTLE_MS = 150;

/**
 * Opens a WhatsApp chat with the current chain. Pages show and hide the button with `chatButtonShown`. If the button
 * covers a link or another button, it shrinks to the edge of the screen.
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
    @if (!failed() && icon(); as address) {
      <img [src]="address" alt="" (error)="failed.set(true)" />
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
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly sharing = inject(Sharing);
  private readonly translate = inject(TranslateProvider);

  protected readonly icon = computed(() => this.translate.setting('url-icono-link-chat-whatsapp'));

  /** Then the built-in icon is shown. */
  protected readonly failed = signal(false);

  private readonly button = viewChild.required<ElementRef<HTMLElement>>('button');
  private readonly number = computed(() => this.translate.setting(`tel-chat-whatsapp-${this.globalVars.storeId}`));
  protected readonly shown = computed(() => chatButtonShown() && !!this.number());
  protected readonly aside = signal(false);

  constructor() {
    let pause: ReturnType<typeof setTimeout> | undefined;
    // Measuring forces the browser to calculate the layout immediately, so wait until nothing moves.
    const settle = () => {
      clearTimeout(pause);
      pause = setTimeout(look, SETTLE_MS);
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
        return control && control !== button && control.offsetHeight < LARGE_CONTROL;
      }),
    );
  }

  protected openChat(): void {
    const number = this.number();
    const message = this.translate.instant(`mensaje-chat-whatsapp-${this.globalVars.storeId}`);
    if (number) void this.sharing.whatsapp(number, message);
  }
}
