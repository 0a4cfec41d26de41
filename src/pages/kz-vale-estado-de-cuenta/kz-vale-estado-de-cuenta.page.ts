import { Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { KzvaleCouponDetail } from '@services/api/records/store-credit';
import { ApiResourcesProvider } from '@services/api/resources';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { AppConfigProvider } from '@services/foundation/config';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { toCents } from '@services/foundation/values';
import { Failures } from '@services/shop/failures';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { VoucherTicketComponent, worthOf } from '@ui-kit/components/voucher-ticket/voucher-ticket.component';
import { DateFormatPipe } from '@ui-kit/pipes/date-format.pipe';
import { MoneyFormatPipe } from '@ui-kit/pipes/money-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom, type Observable, timeout } from 'rxjs';

const ACTIVE = ['activo', 'revale'];
const SHOWN = 5;

/** Shows what a customer owes on vouchers, and when it is due. */
@Component({
  selector: 'page-kz-vale-estado-de-cuenta',
  imports: [
    IonContent,
    DateFormatPipe,
    IconComponent,
    LoadStateComponent,
    MoneyFormatPipe,
    PageHeaderComponent,
    TranslatePipe,
    VoucherTicketComponent,
  ],
  templateUrl: './kz-vale-estado-de-cuenta.page.html',
})
export class KzValeEstadoDeCuentaPage {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly customer = inject(GlobalVarsProvider).person?.fax1 ?? '';
  private readonly failures = inject(Failures);
  private readonly loader = inject(LoaderProvider);
  private readonly longestWait = inject(AppConfigProvider).env.time.outRequest;
  private readonly servers = inject(Servers);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  protected readonly now = new Date();
  protected readonly state = signal<'loading' | 'shown' | 'failed'>('loading');
  /** The active vouchers, in the order of the purchases. */
  protected readonly vales = signal<KzvaleCouponDetail[]>([]);
  /** How many vouchers could not be loaded, or have no amount. The total doesn't include them. */
  protected readonly missing = signal(0);
  protected readonly totalVales = computed(
    () => this.vales().reduce((sum, vale) => sum + toCents(worthOf(vale)), 0) / 100,
  );
  protected readonly latest = computed(() => this.vales().slice(0, SHOWN));

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    this.state.set('loading');
    const found = await this.servers.ask(() => this.read(), {
      explain: (failure) => this.failures.alertUnexpected(failure),
    });
    this.state.set(found ? 'shown' : 'failed');
    if (!found || found.length) return;
    const texts = ['kz-vale', 'no-se-han-encontrado-vales-activos'].map((key) => this.translate.instant(key));
    await this.alerts.accept(texts[0], texts[1]);
    await this.stack.pop();
  }

  /** Returns the ids of the active vouchers. Their details are loaded one by one, and the loader shows the progress. */
  private async read(): Promise<(number | string)[]> {
    const answer = <T>(request: Observable<T>) => firstValueFrom(request.pipe(timeout(this.longestWait)));
    const everything = { number: this.customer, name: '', coupon: '', limit: '999999', page: '1' };
    const [{ searchCustomerKzVale: check }, list] = await Promise.all([
      answer(this.api.validarUsuario(true, false, this.customer)),
      answer(this.api.searchCoupons(everything)),
    ]);
    if (Number(check?.status) !== 1) {
      // A failed request is returned as a value too, and doesn't mean that there is no such customer.
      const answered = Number(check?.STATUS_CODE) === AppConstants.HTTP_OK;
      throw answered ? this.translate.instant('numero-de-cliente-kz-vale-no-encontrado') : check?.ErrorMessage?.msn;
    }
    if (Number(list.status) !== 1) throw list.Message?.msn;

    const ids = (list.purchases ?? [])
      .filter(({ type, id_coupon }) => ACTIVE.includes(type) && Number(id_coupon))
      .map(({ id_coupon }) => id_coupon);
    const vales: KzvaleCouponDetail[] = [];
    for (const [index, id] of ids.entries()) {
      // A failed request is returned as a value. So only a service that doesn't respond at all ends the loading.
      const vale = await answer(this.api.searchCoupon(id));
      if (Number(vale.status) === 1 && vale.coupon) vales.push(vale);
      this.loader.setContent(`${Math.round(((index + 1) / ids.length) * 100)}%`);
    }
    this.vales.set(vales);
    this.missing.set(ids.length - vales.filter(worthOf).length);
    return ids;
  }

  protected verTodoKzVale(): void {
    void this.stack.push('KzValeActivosPage', { valesActivos: this.vales(), totalVales: this.totalVales() });
  }
  protected ir(vale: KzvaleCouponDetail): void {
    void this.stack.push('KzValeDetallesPage', { vale, totalVales: this.totalVales() });
  }
}
