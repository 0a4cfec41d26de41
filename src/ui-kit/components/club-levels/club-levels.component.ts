import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';
import { IconComponent } from '../icon/icon.component';

/** Shows which of the club's three levels a customer has. It isn't a progress bar to the next level. */
@Component({
  selector: 'club-levels',
  imports: [IconComponent],
  template: `<span class="track" aria-hidden="true">
      <i class="fill" [class]="own()"></i><i class="progress-fan"></i><i class="progress-elite"></i>
      @if (own()) {
        <app-icon name="star" [class]="'star ' + own()" />
      }
    </span>
    <ul>
      @for (each of levels; track each) {
        <li [class.unselect]="each !== own()" [attr.aria-current]="each === own() || null">{{ names()[$index] }}</li>
      }
    </ul>`,
  styleUrl: './club-levels.component.css',
})
export class ClubLevelsComponent {
  /** The level of the card, such as "ELITE"; empty for customers without one. */
  readonly level = input<string | null>();
  /** Takes the levels' names, and which of the three the card has, from the dictionary. */
  readonly fromDictionary = input(false, { transform: booleanAttribute });

  private readonly translate = inject(TranslateProvider);

  protected readonly levels = ['fan', 'elite', 'vip'];
  protected readonly names = computed(() =>
    this.fromDictionary()
      ? this.levels.map((_, index) => this.translate.instant(`clubkz-rewards-nivel-${index + 1}-nombre`))
      : ['Fan', 'Elite', 'Vip'],
  );
  protected readonly own = computed(() => {
    const level = this.level() ?? '';
    const step = this.fromDictionary()
      ? (this.translate.number(`clubkz-rewards-nivel-nombre-${level}`) ?? 0)
      : this.levels.indexOf(level.toLowerCase()) + 1;
    return this.levels[step - 1];
  });
}
