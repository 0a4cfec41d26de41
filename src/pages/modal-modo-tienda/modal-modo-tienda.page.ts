import { Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { NavigationProvider, PageStack } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { ChainProvider } from '@services/shop/chain';
import { NearestStore, storeNameOf } from '@services/shop/nearest-store';
import type { ScannedProductRef } from '@services/shop/shelf-code';
import { ShelfScanner } from '@services/shop/shelf-scanner';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

declare module '@services/foundation/navigation' {
  interface PageAnswers {
    ModalModoTiendaPage: ScannedProductRef;
  }
}

/**
 * Welcomes the user in a store and scans shelf labels. As a modal, it closes with the scanned product. When opened by
 * its address, it opens the page of the product itself.
 */
@Component({
  selector: 'page-modal-modo-tienda',
  imports: [IonContent, IconComponent, PageHeaderComponent, TranslatePipe],
  templateUrl: './modal-modo-tienda.page.html',
  styleUrl: './modal-modo-tienda.page.css',
})
export class ModalModoTiendaPage {
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly page = thisPage<'ModalModoTiendaPage'>();
  private readonly shelfScanner = inject(ShelfScanner);
  private readonly translate = inject(TranslateProvider);
  protected readonly chain = inject(ChainProvider);
  protected readonly stack = inject(PageStack, { optional: true });

  protected readonly title = computed(() => {
    const store = this.globalVars.physicalStore;
    if (!store) return this.translate.instant('modo-tienda');
    const welcome = this.translate.instant('mensaje-bienvenida-modo-tienda');
    return this.translate.fill(welcome, { nombreTienda: storeNameOf(store) });
  });

  constructor() {
    if (!this.globalVars.physicalStore)
      inject(NearestStore)
        .find()
        .subscribe({ error: () => undefined });
  }

  protected async escanear(): Promise<void> {
    const scanned = await this.shelfScanner.scan(!this.stack);
    if (!scanned) return;
    if (this.stack) await this.shelfScanner.open(scanned, this.stack);
    else await this.page.close(scanned, 'producto');
  }

  protected registrate(): void {
    void this.navigation.openModal('TabsInicioRegistroPage');
  }
}
