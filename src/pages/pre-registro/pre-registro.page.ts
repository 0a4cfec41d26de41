import { Component, inject } from '@angular/core';
import { PageNames } from '@services/foundation/page-names';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { LogInEvents } from '../tabs-inicio-registro/log-in-events';

/** The ways to register. */
@Component({
  selector: 'page-pre-registro',
  imports: [IconComponent, TranslatePipe],
  templateUrl: './pre-registro.page.html',
})
export class PreRegistroPage {
  private readonly events = inject(LogInEvents);

  protected registrateConTuCorreo(): void {
    this.events.openPage(PageNames.UsuarioRegistroPage);
  }
  protected irInicioSesion(): void {
    this.events.showTab(1);
  }
}
