import { Component, inject, type OnInit, signal } from '@angular/core';
import { Device } from '@platform/device';
import { EventBus } from '@platform/event-bus';
import { ApiResourcesProvider } from '@services/api/resources';
import type { ChainConfiguration } from '@services/api/records/content';
import { AcceptedVersionProvider } from '@services/shop/accepted-version';
import { ChainProvider } from '@services/shop/chain';
import { type Chain, chains } from '@services/foundation/chains';
import { AppConstants } from '@services/foundation/constants';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, pageDrawn, PageStack } from '@services/foundation/navigation';
import { wait } from '@services/foundation/values';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

const DOOR_OPENS_MS = 500;

/**
 * Asks at every start of the app which of the two stores the customer wants to visit. Each store is shown as a door.
 */
@Component({
  selector: 'page-tienda-principal-v4',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './tienda-principal-v4.page.html',
  styleUrl: './tienda-principal-v4.page.css',
})
export class TiendaPrincipalV4Page implements OnInit {
  private readonly device = inject(Device);
  private readonly events = inject(EventBus);
  private readonly api = inject(ApiResourcesProvider);
  private readonly acceptedVersion = inject(AcceptedVersionProvider);
  private readonly chain = inject(ChainProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly stack = inject(PageStack);

  /**
   * The pictures from the server. Until they are loaded, and if one of them is missing, the page shows built-in
   * pictures.
   */
  protected readonly images = signal<Partial<ChainConfiguration['data']>>({});
  protected readonly chains = chains;
  /** The chain whose door is opening. Further taps are ignored then. */
  protected readonly chosen = signal<Chain | null>(null);

  ngOnInit(): void {
    setTimeout(() => this.publish('redirect-page'), AppConstants.DELAY_REDIRECT_PAGE);
    void this.start();
  }

  ionViewWillEnter(): void {
    this.globalVars.navCtrlTiendaPrincipal = this.stack;
  }

  protected onClickBtnUne(chain: Chain): void {
    if (this.chosen()) return;
    this.chosen.set(chain);
    this.chain.switchTo(chain.storeId);
    void this.enter();
  }

  private async enter(): Promise<void> {
    const options = { ...AppConstants.NAV_OPTIONS_FORWARD, fade: true };
    const doorMoves = !matchMedia('(prefers-reduced-motion: reduce)').matches;
    // Load the pages of the store while its door opens.
    const [tabs, home] = await Promise.all([
      this.navigation.resolve('TabsKzV4Page'),
      this.navigation.resolve('TiendaV4Page'),
      doorMoves && wait(DOOR_OPENS_MS),
    ]);
    if (tabs && home) await this.stack.setRoot('TabsKzV4Page', undefined, options);
    // If a page could not be loaded, let the user try again.
    else this.chosen.set(null);
  }

  private async start(): Promise<void> {
    await this.device.ready();
    this.device.hideSplash();
    await pageDrawn();
    this.navigation.prepare('TabsKzV4Page', 'TiendaV4Page');
    // If the request fails, the built-in pictures stay, and links stop waiting after their own time limit.
    this.api.getConfig().subscribe({
      next: (config) => {
        this.images.set(config?.data ?? {});
        this.publish('get-config');
      },
      error: () => undefined,
    });
    await this.acceptedVersion.check();
  }

  protected useBuiltIn(image: EventTarget | null, address: string): void {
    const element = image as HTMLImageElement;
    if (!element.src.endsWith(address)) element.src = address;
  }

  private publish(step: string): void {
    this.events.publish(AppConstants.EVENT_SPLASH_HIDE, step);
  }
}
