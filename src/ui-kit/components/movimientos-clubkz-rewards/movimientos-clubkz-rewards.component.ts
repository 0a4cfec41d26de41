/*
 * Lists point movements in the order given, with date, shop and hour on one side and type and
 * points on the other. Rows are tracked by position, and every second one gets the class
 * "not-odd".
 */
import { Component, input } from '@angular/core';
import type { RewardsMovement } from '@services/api/records/loyalty';
import { TextCasePipe } from '../../pipes/text-case.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** The history of a customer's club points: earned and spent. */
@Component({
  selector: 'movimientos-clubkz-rewards',
  imports: [TextCasePipe, TranslatePipe],
  template: `
    <ul>
      @for (movement of movimientos(); track $index) {
        <li class="odd" [class.not-odd]="$odd">
          <p>
            <b>{{ movement.date }}</b>
            <span>{{ movement.storeName }}</span>
            <span>{{ movement.hour }}</span>
          </p>
          <p>
            <span>{{ movement.type | textCase: 'upperFirst' }}</span>
            <b>{{ movement.points }} {{ 'puntos' | translate }}</b>
          </p>
        </li>
      } @empty {
        <li class="odd none">{{ 'no-hay-transacciones-en-el-historial' | translate }}</li>
      }
    </ul>
  `,
  styleUrl: './movimientos-clubkz-rewards.component.css',
})
export class MovimientosClubkzRewardsComponent {
  /**
   * Null and an empty list both show the "no transactions" text, which therefore also appears
   * before the page has set any movements.
   */
  readonly movimientos = input<readonly RewardsMovement[] | null>([]);
}
