import { Component, computed, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { LoaderProvider } from '@services/foundation/loader';
import { PageStack } from '@services/foundation/navigation';
import { thisPage } from '@services/foundation/this-page';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { PageHeaderComponent } from '@ui-kit/components/page-header/page-header.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

export interface MensajeExitoNavParams {
  mensajeExitoTitlePage: string;
  mensajeExitoTitle: string;
  mensajeExito: string;
  accion:
    | 'usuarioRegistradoSubmit'
    | 'recuperarContrasenaSubmit'
    | 'cambiarContrasenaSubmit'
    | 'editarInformacionPersonalSubmit';
}

declare module '@services/foundation/navigation' {
  interface PageParams {
    MensajeExitoPage: MensajeExitoNavParams;
  }
}

/** Says that a change to the account was successful, and leads back to the page where it started. */
@Component({
  selector: 'page-mensaje-exito',
  imports: [IonContent, IconComponent, PageHeaderComponent, TranslatePipe],
  templateUrl: './mensaje-exito.page.html',
  styleUrl: './mensaje-exito.page.css',
})
export class MensajeExitoPage {
  readonly params = input.required<MensajeExitoNavParams>();

  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly loader = inject(LoaderProvider);
  private readonly page = thisPage();
  private readonly stack = inject(PageStack);

  protected readonly recovery = computed(() => this.params().accion === 'recuperarContrasenaSubmit');
  protected readonly icon = computed(() =>
    this.params().accion === 'editarInformacionPersonalSubmit' ? 'pencil' : 'check',
  );

  constructor() {
    this.page.onBack(() => this.aceptar());
  }

  protected async aceptar(): Promise<void> {
    const origin = this.globalVars.viewCtrlPop;
    switch (this.params().accion) {
      case 'cambiarContrasenaSubmit':
      case 'editarInformacionPersonalSubmit':
        return (await this.stack.has(origin)) ? this.stack.popTo(origin) : this.stack.popToRoot();
      case 'recuperarContrasenaSubmit':
        if (await this.stack.has(origin)) await this.stack.popTo(origin);
        return;
      case 'usuarioRegistradoSubmit':
        // This page is inside the log-in modal, which closes as a whole.
        await this.loader.createAndPresent({ dismissOnPageChange: true });
        await this.page.close();
        void this.loader.dismiss();
    }
  }
}
