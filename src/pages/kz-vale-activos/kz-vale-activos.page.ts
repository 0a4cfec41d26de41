import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { KzvaleCouponDetail } from '@services/api/records/store-credit';
import { PageStack } from '@services/foundation/navigation';
import { ListEndComponent } from '@ui-kit/components/list-end/list-end.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { VoucherTicketComponent } from '@ui-kit/components/voucher-ticket/voucher-ticket.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { PortionedList } from '@ui-kit/portioned-list';

export interface KzValeActivosNavParams {
  valesActivos: KzvaleCouponDetail[];
  totalVales: number;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    KzValeActivosPage: KzValeActivosNavParams;
  }
}

/** Lists all active vouchers of a customer, a few at a time. */
@Component({
  selector: 'page-kz-vale-activos',
  imports: [IonContent, ListEndComponent, PageHeaderComponent, TranslatePipe, VoucherTicketComponent],
  template: `<page-header [title]="'vales-activos' | translate" withMenu />
    <ion-content>
      <div class="page">
        @for (vale of vales.items(); track vale.coupon?.id) {
          <button class="card voucher" (click)="ir(vale)"><voucher-ticket [vale]="vale" /></button>
        }
        <list-end [list]="vales" empty="no-se-han-encontrado-vales-activos" />
      </div>
    </ion-content>`,
})
export class KzValeActivosPage {
  readonly params = input.required<KzValeActivosNavParams>();

  private readonly stack = inject(PageStack);
  protected readonly vales = new PortionedList(computed(() => this.params().valesActivos));

  protected ir(vale: KzvaleCouponDetail): void {
    void this.stack.push('KzValeDetallesPage', { vale, totalVales: this.params().totalVales });
  }
}
