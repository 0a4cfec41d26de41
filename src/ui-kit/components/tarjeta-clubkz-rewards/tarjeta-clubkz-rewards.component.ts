import { afterRenderEffect, Component, computed, type ElementRef, inject, input, viewChild } from '@angular/core';
import type { ClubkzBalance } from '@services/api/records/loyalty';
import { TranslateProvider } from '@services/foundation/translate';
import { CardMaskPipe } from '../../pipes/card-mask.pipe';
import { DateFormatPipe } from '../../pipes/date-format.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';

/** The customer's club card: its front, or its back with the barcode that is scanned in the stores. */
@Component({
  selector: 'tarjeta-clubkz-rewards',
  imports: [CardMaskPipe, DateFormatPipe, TranslatePipe],
  template: `@let card = clubkzBalance();
    <figure [class.back]="type() === 'ATRAS'">
      @if (picture(); as picture) {
        <img [src]="picture" alt="" />
      }
      @if (type() === 'ATRAS') {
        <figcaption class="scan-me">
          <b>{{ card?.CustomerName }}</b>
          <svg role="img" aria-label="Código de barras" #bars></svg>
          <span>{{ card?.CardID }}</span>
        </figcaption>
      } @else {
        <figcaption class="front">
          <span class="number">{{ card?.CardID | cardMask }}</span>
          <b>{{ card?.CustomerName }}</b>
          @if (card?.Activate; as since) {
            <dl>
              <dt>{{ 'miembro-desde' | translate }}</dt>
              <dd>{{ since | dateFormat: 'MM/YYYY' }}</dd>
            </dl>
          }
        </figcaption>
      }
    </figure>`,
  styleUrl: './tarjeta-clubkz-rewards.component.css',
})
export class TarjetaClubkzRewardsComponent {
  readonly type = input<'FRONTAL' | 'ATRAS'>('FRONTAL');
  readonly clubkzBalance = input<ClubkzBalance['blueServiceResponse']>();

  private readonly translate = inject(TranslateProvider);
  private readonly bars = viewChild<ElementRef<SVGElement>>('bars');
  protected readonly picture = computed(() => {
    const side = this.type() === 'ATRAS' ? 'atras' : 'frente';
    return this.translate.setting(`clubkz-rewards-nivel-${this.clubkzBalance()?.Level || 'FAN'}-tarjeta-${side}`);
  });

  constructor() {
    afterRenderEffect(() => {
      const [bars, number] = [this.bars()?.nativeElement, this.clubkzBalance()?.CardID];
      if (bars && number) void draw(bars, number);
    });
  }
}

/** Draws the barcode. CSS must not change its size, because scaled bars are hard to scan. */
async function draw(bars: SVGElement, number: string): Promise<void> {
  const { default: JsBarcode } = await import('jsbarcode');
  JsBarcode(bars, number, { displayValue: false });
}
