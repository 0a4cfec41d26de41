import { Component, computed, inject, input } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';
import { IconComponent } from '@ui-kit/components/icon/icon.component';

/** The steps of a delivery. `width` is the length of the progress bar in percent. */
const POINTS = [
  { icon: 'box', text: 'Pedido en preparación', width: 200 / 3 },
  { icon: 'truck', text: 'Pedido en camino', width: 250 / 3 },
  { icon: 'home', text: 'Pedido entregado', width: 100 },
] as const;
const BEGINNING = 45;

/**
 * Shows the state of a delivery as text, with icons and a progress bar. If the dictionary doesn't know the state, the
 * courier's own words stand alone: nobody could say how far that is.
 */
@Component({
  selector: 'state-order-tracking',
  imports: [IconComponent],
  template: `<b>{{ text() ?? stage() }}</b>
    @if (text()) {
      @for (point of points; track point.icon) {
        <i [style.background-color]="point.width <= widthProgress() ? '#72B5FF' : null">
          <app-icon [name]="point.icon" small />
        </i>
      }
      <p><span [style.width.%]="widthProgress()"></span></p>
    }`,
  styleUrl: './state-order-tracking.component.css',
})
export class StateOrderTrackingComponent {
  /** The state as the courier names it. */
  readonly stage = input.required<string>();

  private readonly translate = inject(TranslateProvider);
  protected readonly points = POINTS;
  protected readonly text = computed(() => this.translate.setting(`stage-tracking-${this.stage()}`));
  protected readonly widthProgress = computed(
    () => POINTS.find(({ text }) => text === this.text())?.width ?? BEGINNING,
  );
}
