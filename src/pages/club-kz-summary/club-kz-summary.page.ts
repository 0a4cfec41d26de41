import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { TarjetaClubkzComponent } from '@ui-kit/components/tarjeta-clubkz/tarjeta-clubkz.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** An older summary of a club member's data, with sample values. */
@Component({
  selector: 'page-club-kz-summary',
  imports: [IonContent, IconComponent, PageHeaderComponent, TarjetaClubkzComponent, TranslatePipe],
  template: `<page-header [title]="'club-kz-profile-title' | translate" />
    <ion-content>
      <tarjeta-clubkz
        [nombre]="'club-kz-user-data-text' | translate"
        [tarjeta]="'club-kz-card-number-example' | translate"
      />
      <div class="page">
        <section class="card">
          <h2 class="label">{{ 'club-kz-saldo-text' | translate }}</h2>
          <p class="balance">
            <app-icon name="star" /> <b>{{ 'club-kz-1200-puntos' | translate }}</b>
          </p>
        </section>
        <section class="card say">
          <dl>
            <dt>{{ 'club-kz-client-name' | translate }}</dt>
            <dd>{{ 'club-kz-laura-mendoza' | translate }}</dd>
          </dl>
          <button class="act" disabled>{{ 'club-kz-update-data' | translate }}</button>
        </section>
      </div>
    </ion-content>`,
})
export class ClubKzSummaryPage {}
