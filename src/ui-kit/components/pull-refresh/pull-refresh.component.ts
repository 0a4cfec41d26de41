import { Component, ElementRef, inject, input, signal } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-refresher.js';
import { HelperProvider } from '@services/shop/helper';

defineCustomElement();

/**
 * Loads a page again when the user pulls it down. Must be the first element in the page's content:
 *
 *     <ion-content><ion-refresher [reload]="load" /> …
 */
@Component({
  selector: 'ion-refresher[reload]',
  template: `<div class="ring" [class.turns]="loading()">
    @for (frame of frames; track frame) {
      <svg class="icon" viewBox="0 0 24 24" [style.transform]="'rotate(' + frame * 30 + 'deg)'">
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

  private readonly helper = inject(HelperProvider);
  private readonly refresher = inject<ElementRef<HTMLIonRefresherElement>>(ElementRef).nativeElement;
  protected readonly frames = Array.from({ length: 12 }, (_, index) => index);
  protected readonly loading = signal(false);
  private drawn: Element[] | null = null;

  protected start(): void {
    this.drawn = this.helper.onIonStartRefresher(this.refresher);
  }

  protected async pull(): Promise<void> {
    const progress = await this.refresher.getProgress();
    const pull = { progress, state: progress >= 1 ? 'ready' : 'pulling' };
    this.helper.ionPull(pull);
    this.helper.ionIonPullCustomer(pull, this.drawn, this.refresher);
  }

  protected async refresh(): Promise<void> {
    this.loading.set(true);
    await this.reload()().catch(() => undefined);
    this.loading.set(false);
    await this.refresher.complete();
  }
}
