import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';

const SECOND = 1000;

/** Counts down the time for which a club account is still blocked. */
@Injectable()
export class LockTime {
  private readonly lifetime = inject(DestroyRef);
  private readonly translate = inject(TranslateProvider);
  private readonly seconds = signal<number | null>(null);

  readonly text = computed(() => {
    const left = this.seconds();
    const time = left === null ? '' : `${Math.floor(left / 60)} minutos ${left % 60} segundos`;
    return this.translate.instant('ingresar-cuenta-message').replace('{time}', time);
  });

  /** `passed` is the number of seconds since the account was blocked. */
  begin(passed = 0): void {
    const whole = this.translate.number('clubkz-puntos-diffTimeInSeconds');
    if (whole === null) return;
    const end = Date.now() + (whole - passed) * SECOND;
    const tick = () => this.seconds.set(Math.max(0, Math.round((end - Date.now()) / SECOND)));
    tick();
    const timer = setInterval(tick, SECOND);
    this.lifetime.onDestroy(() => clearInterval(timer));
  }
}
