import { Component, inject, input } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { thisPage } from '@services/foundation/this-page';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** The choices behind the account's gear. What is chosen is left in `popoverAction` of the app state. */
@Component({
  selector: 'page-menu-configuracion',
  imports: [IconComponent, TranslatePipe],
  template: `<ul class="entries settings">
    @for (entry of entries; track entry.action) {
      <li>
        <button (click)="open(entry.action)">{{ entry.text | translate }} <app-icon name="next" small /></button>
      </li>
    }
  </ul>`,
  styles: `
    button {
      hyphens: auto;
    }
  `,
})
export class MenuConfiguracionPage {
  readonly params = input<object>({});

  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly page = thisPage();

  protected readonly entries = [
    { text: 'editar-informacion-personal-title', action: 'editar-info' },
    { text: 'mis-direcciones', action: 'direcciones' },
    { text: 'cerrar-sesion', action: 'logout' },
  ];

  protected open(action: string): void {
    this.globalVars.popoverAction = action;
    void this.page.close();
  }
}
