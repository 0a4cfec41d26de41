import { Component, inject, input, output } from '@angular/core';
import { Device } from '@platform/device';
import { SideMenu } from '@services/foundation/overlays';
import { thisPage } from '@services/foundation/this-page';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** The header while notifications are selected. The phone's back button ends the selection. */
@Component({
  selector: 'selection-header',
  imports: [IconComponent, TranslatePipe],
  template: `<header class="bar header choosing">
    <span class="group">
      <button class="tap" aria-label="Menú" (click)="menu.open()"><app-icon name="menu" /></button>
      @if (isAndroid) {
        <button class="tap" [attr.aria-label]="'cancelar' | translate" (click)="cancelled.emit()">
          <app-icon name="close" />
        </button>
      } @else {
        <button class="act" (click)="cancelled.emit()">{{ 'cancelar' | translate }}</button>
      }
    </span>
    <h1>
      {{ 'notificaciones-page' | translate }}&nbsp;<span class="count">({{ count() }})</span>
    </h1>
    <span class="group">
      @if (isAndroid) {
        <button class="tap" [attr.aria-label]="'todos' | translate" (click)="all.emit()">
          <app-icon name="check" />
        </button>
      } @else {
        <button class="act" (click)="all.emit()">{{ 'todos' | translate }}</button>
      }
      <button class="tap" [attr.aria-label]="'eliminar' | translate" [disabled]="!count()" (click)="removed.emit()">
        <app-icon name="trash" />
      </button>
    </span>
  </header>`,
  styles: `
    .bar.choosing {
      grid-template-columns: auto minmax(0, 1fr) auto;
    }
    .choosing h1 {
      font-size: min(0.25rem + 12px, 4.9vw);
      line-height: 1.15;
    }
    .choosing .tap:disabled {
      opacity: 0.35;
    }
    .choosing .act {
      padding: 0 var(--s1);
      font-size: calc(0.25rem + 10px);
    }
    .count {
      white-space: nowrap;
    }
  `,
})
export class SelectionHeaderComponent {
  readonly count = input.required<number>();
  readonly cancelled = output<void>();
  readonly all = output<void>();
  readonly removed = output<void>();

  protected readonly menu = inject(SideMenu);
  protected readonly isAndroid = inject(Device).isAndroid;

  constructor() {
    thisPage().onBack(() => this.cancelled.emit());
  }
}
