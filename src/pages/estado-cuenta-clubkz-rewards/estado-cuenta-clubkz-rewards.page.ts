import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { TranslateProvider } from '@services/foundation/translate';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { MovimientosClubkzRewardsComponent } from '@ui-kit/components/movimientos-clubkz-rewards/movimientos-clubkz-rewards.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { ButtonSelectorDirective } from '@ui-kit/directives/button-selector.directive';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** Shows the movements of the club card for a month. */
@Component({
  selector: 'page-estado-cuenta-clubkz-rewards',
  imports: [
    IonContent,
    ButtonSelectorDirective,
    IconComponent,
    MoneyFormatPipe,
    MovimientosClubkzRewardsComponent,
    PageHeaderComponent,
    TranslatePipe,
  ],
  template: `<page-header [title]="'estado-de-cuenta-clubkz-rewards' | translate" />
    <ion-content>
      <div class="under-bar">
        <div class="say">
          <h2 class="label">{{ 'saldo-kz-puntos' | translate }}</h2>
          <span class="sub">{{ 'al-dia-de-hoy' | translate }}</span>
        </div>
        <p class="balance">
          <app-icon name="star" /> <b>{{ rewards()?.balancePoints | moneyFormat: '0,0.00' }}</b>
          {{ 'puntos' | translate }}
        </p>
      </div>
      <div class="page">
        <h2 class="title page-title">{{ 'page-estado-cuenta-clubkz-rewards-ultimos-movimientos' | translate }}</h2>
        <section class="card moves">
          <button
            class="pick"
            button-selector
            [disabled]="!periodos().length"
            [options]="options()"
            (selectedValue)="chosen.set(+$event!.value!)"
          >
            <span>{{ 'periodo' | translate }}</span>
            <span>{{ selectedPeriodo()?.month }}</span> <app-icon name="down" small />
          </button>
          <movimientos-clubkz-rewards [movimientos]="selectedPeriodo()?.transactions ?? []" />
        </section>
      </div>
    </ion-content>`,
})
export class EstadoCuentaClubkzRewardsPage {
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly translate = inject(TranslateProvider);

  protected readonly rewards = computed(
    () => this.globalVars.person?.clubkzBalance?.blueServiceResponse?.clubkzRewardsBalance,
  );
  /** The latest period comes first. */
  protected readonly periodos = computed(() => [...(this.rewards()?.periods ?? [])].reverse());
  protected readonly chosen = signal(0);
  protected readonly selectedPeriodo = computed(() => this.periodos().at(this.chosen()));
  protected readonly options = computed(() => ({
    title: this.translate.instant('periodo'),
    selectedValue: String(this.chosen()),
    items: this.periodos().map(({ month }, index) => ({ text: month, value: String(index) })),
  }));
}
