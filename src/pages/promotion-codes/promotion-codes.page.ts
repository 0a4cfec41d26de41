import { Component, computed, type ElementRef, inject, input, signal, viewChildren } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { Coupon, CouponsAnswer } from '@services/api/records/cart';
import { ApiResourcesProvider } from '@services/api/resources';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { Latest } from '@services/foundation/latest';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { wait } from '@services/foundation/values';
import { Servers } from '@services/shop/servers';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { IonImgLoaderComponent } from '@ui-kit/components/img-loader/img-loader.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { firstValueFrom, type Observable } from 'rxjs';

export interface PromotionCodesNavParams {
  /** True when the cart opens the page to choose a coupon. */
  isModal?: boolean;
}
export interface PromotionCodesResult {
  promoCode: string | null;
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    PromotionCodesPage: PromotionCodesNavParams;
  }
  interface PageAnswers {
    PromotionCodesPage: PromotionCodesResult;
  }
}

const succeeded = (answer: Partial<CouponsAnswer> | null) => Number(answer?.error) === 0;

/**
 * Lists the customer's coupons. As a modal, it closes with the coupon that the user taps. As a page, it lets them add
 * and delete coupons.
 */
@Component({
  selector: 'page-promotion-codes',
  imports: [
    IonContent,
    IconComponent,
    IonImgLoaderComponent,
    LoadStateComponent,
    PageHeaderComponent,
    SafeHtmlPipe,
    TranslatePipe,
  ],
  templateUrl: './promotion-codes.page.html',
  styleUrl: './promotion-codes.page.css',
})
export class PromotionCodesPage {
  readonly params = input<PromotionCodesNavParams>({});

  private readonly alerts = inject(SimpleAlertProvider);
  private readonly api = inject(ApiResourcesProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly page = thisPage<'PromotionCodesPage'>();
  private readonly servers = inject(Servers);
  private readonly translate = inject(TranslateProvider);
  /** Moves the button above the tab bar. */
  protected readonly lift = `translateY(-${(this.globalVars.heightTabs + 30) / 2}px)`;
  private readonly cards = viewChildren<ElementRef<HTMLElement>>('card');

  protected readonly isModal = computed(() => this.params().isModal === true);
  private readonly wallet = signal<Coupon[]>([]);
  private readonly latest = new Latest();
  /** The cart only accepts coupons of its own store. */
  protected readonly cupones = computed(() =>
    this.isModal()
      ? this.wallet().filter(({ store_id }) => Number(store_id) === Number(this.globalVars.storeId))
      : this.wallet(),
  );
  private readonly loaded = signal<'loading' | 'shown' | 'failed'>('loading');
  protected readonly state = computed(() =>
    this.loaded() === 'shown' && !this.cupones().length ? 'empty' : this.loaded(),
  );

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    if (this.loaded() === 'failed' && !this.wallet().length) this.loaded.set('loading');
    const counts = this.latest.ask();
    try {
      const answer = await firstValueFrom(this.api.getCupones());
      if (!counts()) return;
      const coupons = answer?.cupones ?? (succeeded(answer) ? this.wallet() : null);
      if (!coupons) throw answer;
      this.wallet.set([...coupons].sort((one, other) => Number(other.id) - Number(one.id)));
      this.loaded.set('shown');
    } catch {
      if (counts()) this.loaded.set('failed');
    }
  }

  protected async itemEventClickCupon({ code }: Coupon): Promise<void> {
    if (this.isModal()) return this.page.close({ promoCode: code });
    const [title, message] = ['eliminar-cupon', 'eliminar-cupon-message'].map((key) => this.translate.instant(key));
    if ((await this.alerts.cancelOk(title, message, 'eliminar')) !== SIMPLE_ALERT_OK) return;
    await this.change(code, false, this.api.delCupones(code));
  }

  protected async onClickAgregar(): Promise<void> {
    const [title, placeholder] = ['titulo-agregar-cupon', 'codigo-promocion'].map((key) => this.translate.instant(key));
    const code = await this.alerts.ask(title, placeholder, 'agregar');
    if (code === null || !(await this.change(code.trim(), true, this.api.addCupones(code)))) return;
    await wait(200); // until its card is rendered
    const added = this.cupones().findIndex((coupon) => coupon.code === code.trim());
    this.cards()[added]?.nativeElement.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
  }

  /** Adds or deletes a coupon and loads the list again. Returns false after telling the user why that failed. */
  private async change(code: string, add: boolean, request: Observable<CouponsAnswer>): Promise<boolean> {
    const send = async (): Promise<Partial<CouponsAnswer>> => {
      try {
        const answer = await firstValueFrom(request);
        // A deleted coupon disappears even if the list can't be loaded.
        if (succeeded(answer) && !add)
          this.wallet.update((coupons) => coupons.filter((coupon) => coupon.code !== code));
        // Also after a refusal: another phone may have added or deleted the coupon.
        await this.load();
        return answer ?? {};
      } catch (failure) {
        await this.load();
        // Perhaps only the response got lost. Then the list shows the change.
        const isIn = this.wallet().some((coupon) => coupon.code === code);
        if (this.loaded() === 'failed' || isIn !== add) throw failure;
        return { error: 0 };
      }
    };
    const answer = await this.servers.ask(send, {
      content: this.translate.instant(add ? 'agregando-cupon' : 'eliminando-cupon'),
    });
    if (!answer) return false;
    if (succeeded(answer)) return true;
    await this.alerts.accept('', answer.msg || this.translate.instant('ha-ocurrido-algo-inesperado'));
    return false;
  }
}
