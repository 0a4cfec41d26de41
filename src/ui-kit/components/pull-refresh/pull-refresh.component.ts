import { Component, ElementRef, inject, input, signal } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-refresher.js';
import { Device } from '@platform/device';
import { TapticEngineProvider } from '@services/foundation/haptics';

defineCustomElement();

const FRAMES = 12;

/**
 * Loads a page again when the user pulls it down. Must be the first element in the page's content:
 *
 *     <ion-content><ion-refresher [reload]="load" /> …
 */
@Component({
  selector: 'ion-refresher[reload]',
  template: `<div class="ring" [class.turns]="loading()">
    @for (frame of frames; track frame) {
      <svg
        class="icon"
        viewBox="0 0 24 24"
        [class.no-display]="frame >= drawn()"
        [style.transform]="'rotate(' + frame * 30 + 'deg)'"
      >
        <path d="M12 2.5v4.5" />
      </svg>
    }
  </div>`,
  styles: `
    :host {
      color: var(--accent-ink);
    }
    .ring {
      display: grid;
      place-content: center;
      height: 60px;
    }
    svg {
      grid-area: 1 / 1;
    }
    .turns {
      animation: turn 1s steps(12) infinite;
    }
    @keyframes turn {
      to {
        transform: rotate(1turn);
      }
    }
  `,
  host: {
    slot: 'fixed',
    'pull-min': '60',
    'pull-max': '170',
    '(ionStart)': 'start()',
    '(ionPull)': 'pull()',
    '(ionRefresh)': 'refresh()',
  },
})
export class PullRefreshComponent {
  /** Loads the page. The ring turns until the promise is settled, also when loading fails. */
  readonly reload = input.required<() => Promise<unknown>>();

  private readonly haptics = inject(TapticEngineProvider);
  private readonly isIos = inject(Device).isIos;
  private readonly refresher = inject<ElementRef<HTMLIonRefresherElement>>(ElementRef).nativeElement;
  protected readonly frames = Array.from({ length: FRAMES }, (_, index) => index);
  protected readonly loading = signal(false);
  /** How much of the ring is drawn. On an iPhone it grows while the page is pulled down. */
  protected readonly drawn = signal(FRAMES);
  /** The page is pulled down far enough: letting go loads it. */
  private ready = false;

  protected start(): void {
    this.ready = false;
    if (this.isIos) this.drawn.set(0);
  }

  protected async pull(): Promise<void> {
    const progress = await this.refresher.getProgress();
    if (this.isIos) this.drawn.set(Math.round(progress * FRAMES));
    if (progress < 1 || this.ready) return;
    this.ready = true;
    this.haptics.impact();
  }

  protected async refresh(): Promise<void> {
    this.loading.set(true);
    await this.reload()().catch(() => undefined);
    this.loading.set(false);
    await this.refresher.complete();
  }
}
