import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { PersonContact } from '@services/api/records/address';
import { SIMPLE_ALERT_OK, SimpleAlertProvider } from '@services/foundation/alerts';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { PageStack } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { addressTypes, getDomicilioEspecifico, nameOf } from '@services/shop/address';
import { AddressBook } from '@services/shop/address-book';
import { Servers } from '@services/shop/servers';
import { SessionEnd } from '@services/shop/session-end';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { PersonFormatPipe } from '@ui-kit/pipes/person-format.pipe';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** Lists the customer's addresses, to edit and delete them or to add one. */
@Component({
  selector: 'page-mis-direcciones-v4',
  imports: [IonContent, IconComponent, LoadStateComponent, PageHeaderComponent, PersonFormatPipe, TranslatePipe],
  templateUrl: './mis-direcciones-v4.page.html',
  styleUrl: './mis-direcciones-v4.page.css',
})
export class MisDireccionesV4Page implements OnInit {
  private readonly alerts = inject(SimpleAlertProvider);
  private readonly book = inject(AddressBook);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly servers = inject(Servers);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly stack = inject(PageStack);
  private readonly translate = inject(TranslateProvider);

  private readonly loaded = signal<'loading' | 'failed' | true>('loading');
  /** The page to edit an address changes this list too. */
  protected readonly addresses = computed(() => this.globalVars.direcciones ?? []);
  protected readonly state = computed(() => {
    const loaded = this.loaded();
    if (loaded !== true) return loaded;
    return this.addresses().length ? 'shown' : 'empty';
  });
  protected readonly part = getDomicilioEspecifico;
  protected readonly name = nameOf;
  protected readonly types = addressTypes;

  ngOnInit(): void {
    void this.load();
  }

  protected async load(): Promise<void> {
    this.loaded.set('loading');
    try {
      await this.book.load();
      this.loaded.set(true);
    } catch (failure) {
      this.loaded.set('failed');
      // If the session has ended, trying again wouldn't help.
      await this.sessionEnd.handle(failure, { any401: true });
    }
  }

  protected editarDireccion(contact: PersonContact): void {
    void this.stack.push('DireccionEnvioFormPage', { add: false, contact });
  }
  protected addDireccion(): void {
    void this.stack.push('DireccionEnvioFormPage', { add: true });
  }

  protected async eliminarDireccion(contact: PersonContact): Promise<void> {
    const text = (key: string) => this.translate.instant(key);
    const question = [text('titulo-eliminar-direccion'), text('mensaje-eliminar-direccion')] as const;
    if ((await this.alerts.cancelOk(...question)) !== SIMPLE_ALERT_OK) return;
    await this.servers.ask(() => this.book.remove(contact), { check: { any401: true } });
  }
}
