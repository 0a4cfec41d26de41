import { Component, computed, inject } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';
import { PointsProgrammes } from '@services/shop/points-programmes';

/** Tells a member of the club that the purchase earns points. Shows nothing to anybody else. */
@Component({
  selector: 'points-earned',
  template: `@if (text(); as text) {
      <img src="assets/img/clubkz.svg" alt="club kz" />
      <p>
        {{ text.before }}<b>{{ text.digits }}</b
        >{{ text.after }}
      </p>
    } @else if (programmes.mayEarn()) {
      <div class="bone"></div>
    }`,
  host: { class: 'card', '[class.no-display]': '!text() && !programmes.mayEarn()' },
  styles: `
    :host {
      display: grid;
      grid-template-columns: auto 1fr;
      align-items: center;
      gap: var(--s3);
      padding: var(--s3) var(--s4);
      font-size: var(--text-s);
      line-height: 1.35;
    }
    img {
      height: 20px;
    }
    .bone {
      grid-column: 1 / -1;
      height: 2.7em; /* two lines, as the sentence */
    }
  `,
})
export class PointsEarnedComponent {
  protected readonly programmes = inject(PointsProgrammes);
  private readonly translate = inject(TranslateProvider);

  /** The sentence, split where the card's last digits stand. */
  protected readonly text = computed(() => {
    const digits = this.programmes.earning();
    const [before, after] = this.translate.instant('con-esta-compra-acumularas-puntos').split('{terminacion}');
    return digits && { before, digits, after };
  });
}
