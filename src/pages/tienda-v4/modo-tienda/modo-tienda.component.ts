import { Component, computed, DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Device } from '@platform/device';
import type { PhysicalStore } from '@services/api/records/store';
import { SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import {
  EventActionScanProductQRUseCase,
  EventClickComponentQRUseCase,
  EventViewComponentUseCase,
} from '@services/foundation/gtm';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { SettingsPrompt } from '@services/foundation/settings-prompt';
import { TranslateProvider } from '@services/foundation/translate';
import { LOCATION_REFUSED, NearestStore, storeNameOf } from '@services/shop/nearest-store';
import { ShelfScanner } from '@services/shop/shelf-scanner';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { SafeHtmlPipe } from '@ui-kit/pipes/safe-html.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { catchError, filter, map, merge, mergeWith, of, Subject, switchMap, take, tap } from 'rxjs';
import { keepFar, wasFar } from './last-visit';

/**
 * The part of the home page for customers in a store, who can scan shelf labels there. When their position isn't known,
 * it offers to find it. It is hidden when they are far from any store.
 */
@Component({
  selector: 'modo-tienda',
  imports: [IconComponent, SafeHtmlPipe, TranslatePipe],
  templateUrl: './modo-tienda.component.html',
  styleUrl: './modo-tienda.component.css',
})
export class ModoTiendaComponent {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly lifetime = inject(DestroyRef);
  private readonly device = inject(Device);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly nearestStore = inject(NearestStore);
  private readonly settingsPrompt = inject(SettingsPrompt);
  private readonly shelfScanner = inject(ShelfScanner);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);
  private readonly viewEvent = inject(EventViewComponentUseCase);
  private readonly clickEvent = inject(EventClickComponentQRUseCase);
  private readonly scanEvent = inject(EventActionScanProductQRUseCase);

  protected readonly type = signal<'CARGANDO' | 'EN_TIENDA' | 'LEJOS_TIENDA' | 'SIN_GPS'>('CARGANDO');
  protected readonly active = computed(() => this.translate.isActive('activar-modo-tienda'));
  protected readonly welcome = computed(() =>
    this.translate.fill(this.translate.instant('mensaje-bienvenida-modo-tienda'), {
      nombreTienda: storeNameOf(this.globalVars.physicalStore),
    }),
  );

  /** Emits when the user taps to open the in-store mode. */
  protected readonly onModoTienda = new Subject<void>();

  constructor() {
    // Search again when the chain changes, because each chain has its own stores.
    const chain = toObservable(computed(() => String(this.globalVars.storeId)));
    // Also when the app comes back, because the user may be in another store now. Until that is known, nothing moves. A
    // search that is running goes on: phones pause the app to ask whether it may know the location.
    const back = this.device.resume.pipe(
      switchMap(() => this.nearestStore.isAllowed()),
      filter((allowed) => allowed && this.type() !== 'CARGANDO'),
    );
    merge(chain.pipe(map(() => false)), this.onModoTienda.pipe(map(() => true)))
      .pipe(
        tap((asked) => this.type.set(asked || !wasFar(this.globalVars.storeId) ? 'CARGANDO' : 'LEJOS_TIENDA')),
        mergeWith(back.pipe(map(() => false))),
        switchMap((asked) =>
          this.nearestStore.find().pipe(
            map((store) => ({ asked, store, failure: null })),
            catchError((failure: unknown) => of({ asked, store: undefined, failure })),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(({ asked, store, failure }) => {
        this.type.set(failure ? 'SIN_GPS' : store ? 'EN_TIENDA' : 'LEJOS_TIENDA');
        if (!failure) keepFar(!store, this.globalVars.storeId);
        if (store) this.logStore(store);
        // Don't disturb users who have opened another page in the meantime.
        if (asked && this.host.offsetParent) void this.answer(failure);
      });
  }

  protected async onClickEscanear(): Promise<void> {
    this.clickEvent.log();
    const scanned = await this.shelfScanner.scan();
    if (!scanned) return;
    if (scanned.partNumber) this.scanEvent.log({ item_id: scanned.partNumber });
    await this.shelfScanner.open(scanned, this.stack);
  }

  private async answer(failure: unknown): Promise<void> {
    if (failure === LOCATION_REFUSED) return this.offerSettings();
    if (failure) {
      const [title, message] = ['ha-ocurrido-algo-inesperado', 'favor-de-intentar-de-nuevo-en-unos-momentos'];
      return void this.alerts.accept(this.translate.instant(title), this.translate.instant(message));
    }
    if (this.type() === 'EN_TIENDA') {
      const { data, role } = await this.navigation.openModal('ModalModoTiendaPage');
      if (role === 'producto' && data) await this.shelfScanner.open(data, this.stack);
      return;
    }
    const { role } = await this.navigation.openModal('LejosDeTiendaFisicaPage', undefined, { sheet: 'auto' });
    if (role === 'verSucursales') await this.stack.push('SucursalesPage');
  }

  /** Continues when the user comes back from the settings and has given the permission. */
  private async offerSettings(): Promise<void> {
    const message = this.translate.instant('mensaje-alerta-permisos-ubicacion-background-ios');
    if (!(await this.settingsPrompt.show('', message, 'app', 'ir-configuraciones'))) return;
    this.device.resume.pipe(take(1), takeUntilDestroyed(this.lifetime)).subscribe(async () => {
      if (await this.nearestStore.isAllowed()) this.onModoTienda.next();
    });
  }

  private logStore(store: PhysicalStore): void {
    const fields = {
      ciudad_tienda_fisica: store.city,
      estado_tienda_fisica: store.stateOrProvinceName,
      nombre_tienda_fisica: storeNameOf(store),
    };
    this.clickEvent.setPayload(fields);
    this.scanEvent.setPayload(fields);
    this.viewEvent.log({ ...fields });
  }
}
