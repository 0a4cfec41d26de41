import { Component } from '@angular/core';
import { thisPage } from '@services/foundation/this-page';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

declare module '@services/foundation/navigation' {
  interface PageAnswers {
    MenuConfiguracionPage: 'EditarInformacionPersonalPage' | 'MisDireccionesV4Page' | 'logout';
  }
}

/** The menu of the gear button on the account page. */
@Component({
  selector: 'page-menu-configuracion',
  imports: [IconComponent, TranslatePipe],
  template: `<ul class="entries settings">
      @for (entry of entries; track entry.action) {
        <li>
          <button (click)="page.close(entry.action)">
            {{ entry.text | translate }} <app-icon name="next" small />
          </button>
        </li>
      }
    </ul>
    <button class="spoken" tabindex="-1" (click)="page.close()">{{ 'cerrar' | translate }}</button>`,
  styles: `
    .settings {
      padding: 0 var(--s4);
    }
    .settings button {
      grid-template-columns: minmax(0, 1fr) auto;
      min-height: 56px;
      font-weight: var(--medium);
    }
    button {
      hyphens: auto;
    }
  `,
})
export class MenuConfiguracionPage {
  protected readonly page = thisPage<'MenuConfiguracionPage'>();

  protected readonly entries = [
    { text: 'editar-informacion-personal-title', action: 'EditarInformacionPersonalPage' },
    { text: 'mis-direcciones', action: 'MisDireccionesV4Page' },
    { text: 'cerrar-sesion', action: 'logout' },
  ] as const;
}
