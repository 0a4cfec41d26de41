import { Component, computed, input } from '@angular/core';
import { IconComponent } from '../icon/icon.component';

/** Which of the club's three levels a member has. It doesn't tell how far the next one is. */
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
  host: { class: 'levels' },
  styles: `
    :host {
      display: block;
    }
    li {
      text-transform: capitalize;
    }
    .star ::ng-deep svg {
      width: 100%;
      height: 100%;
      fill: inherit;
      stroke: inherit;
    }
  `,
})
export class ClubLevelsComponent {
  /** As the club writes it: "FAN", "ELITE" or "VIP"; none for who has no level. */
  readonly level = input<string | null>();

  protected readonly levels = ['fan', 'elite', 'vip'];
  protected readonly own = computed(() => (this.level() ?? '').toLowerCase());
}
