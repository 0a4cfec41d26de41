import { Component, computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { OpenLinkProvider } from '@services/foundation/open-link';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { ClubCards } from '@services/shop/club-cards';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { TarjetaClubkzComponent } from '@ui-kit/components/tarjeta-clubkz/tarjeta-clubkz.component';
import { CardMaskPipe } from '@ui-kit/pipes/card-mask.pipe';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { PersonFormatPipe } from '@ui-kit/pipes/person-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface DatosClubkzPuntosNavParams {
  /** False shows a button to change the card's data. */
  legacy?: boolean;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    DatosClubkzPuntosPage: DatosClubkzPuntosNavParams;
  }
}

/** The points card of the voucher programme. Shows the data stored on the phone until the current data arrives. */
@Component({
  selector: 'page-datos-clubkz-puntos',
  imports: [
    IonContent,
    CardMaskPipe,
    IconComponent,
    LoadStateComponent,
    MoneyFormatPipe,
    PageHeaderComponent,
    PersonFormatPipe,
    TarjetaClubkzComponent,
    TranslatePipe,
  ],
  template: `<page-header [title]="'title-tarjeta-clubkz-puntos-kzvale' | translate" withMenu />
    <ion-content>
      <tarjeta-clubkz
        [nombre]="globalVars.person | personFormat: 'nombre-completo'"
        [tarjeta]="card()?.CardID | cardMask"
        [imgSrc]="'imagen-tarjeta-clubkz-puntos-kzvale' | translate"
      />
      <div class="page">
        <section class="card">
          <h2 class="label">{{ 'saldo-en-puntos' | translate }}</h2>
          <p class="balance">
            <app-icon name="star" /> <b>{{ card()?.BalancePoints | moneyFormat: '0,0.00' }}</b>
            {{ 'puntos' | translate }}
          </p>
          @if (failed()) {
            <load-state state="failed" small (retry)="load()" />
          }
        </section>
        @if (card()?.CustomerName; as name) {
          <section class="card say">
            <dl>
              <dt>{{ 'nombre-del-cliente' | translate }}</dt>
              <dd>{{ name }}</dd>
            </dl>
            @if (params().legacy === false) {
              <button class="act" (click)="actualizarDatos()">
                <app-icon name="pencil" small /> {{ 'actualizar-datos' | translate }}
              </button>
            }
          </section>
        }
        <button class="act del alone" (click)="desvincularTajerta()">{{ 'desvincular-tarjeta' | translate }}</button>
      </div>
    </ion-content>`,
})
export class DatosClubkzPuntosPage {
  readonly params = input<DatosClubkzPuntosNavParams>({});

  private readonly cards = inject(ClubCards);
  private readonly openLink = inject(OpenLinkProvider);
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  protected readonly globalVars = inject(GlobalVarsProvider);
  protected readonly card = computed(() => this.globalVars.person?.clubkzPuntosBalance?.blueServiceResponse);
  /** The points on the page aren't the current ones. */
  protected readonly failed = signal(false);

  constructor() {
    thisPage().onBack(() => this.stack.backTo(this.globalVars.viewCtrlMiCuenta));
    void this.load();
  }

  protected async load(): Promise<void> {
    this.failed.set(!(await this.servers.ask(() => this.cards.readPerson())));
  }

  protected actualizarDatos(): void {
    this.openLink.toUrl(this.translate.setting('kzcardpuntos-com-actualizar-datos-url'));
  }
  protected async desvincularTajerta(): Promise<void> {
    if ((await this.cards.showMessage({ type: 'desvincularTarjetaKzPuntos' })) === 'logout') await this.stack.pop();
  }
}
