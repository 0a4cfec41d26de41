import { Component, computed, input } from '@angular/core';
import { IconComponent } from '../icon/icon.component';

/** Shows which of the club's three levels a customer has. It isn't a progress bar to the next level. */
@Component({
  selector: 'club-levels',
  imports: [IconComponent],
  template: `<span class="track" aria-hidden="true">
      <i class="fill" [class]="own()"></i><i class="progress-fan"></i><i class="progress-elite"></i>
      @if (levels.includes(own())) {
        <app-icon name="star" [class]="'star ' + own()" />
      }
    </span>
    <ul>
      @for (each of levels; track each) {
        <li [class.unselect]="each !== own()" [attr.aria-current]="each === own() || null">{{ each }}</li>
      }
    </ul>`,
  styleUrl: './club-levels.component.css',
})
export class ClubLevelsComponent {
  /** "FAN", "ELITE" or "VIP"; empty for customers without a level. */
  readonly level = input<string | null>();

  protected readonly levels = ['fan', 'elite', 'vip'];
  protected readonly own = computed(() => (this.level() ?? '').toLowerCase());
}
