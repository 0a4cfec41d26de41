import { Component, computed, inject, input } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

/** Asks a guest how he wants to buy. The answer is left in `popoverAction` of the app state. */
@Component({
  selector: 'page-continuar-compra-v4',
  imports: [IconComponent, TranslatePipe],
  template: `<section class="continue">
    <button class="tap" [attr.aria-label]="'cerrar' | translate" (click)="open('close')">
      <app-icon name="close" />
    </button>
    <h2 class="eyebrow">{{ 'como-quieres-continuar-tu-compra' | translate }}</h2>
    <hr />
    <button class="btn wide caps" (click)="open('mi-cuenta')">{{ 'comprar-con-mi-cuenta' | translate }}</button>
    @if (takesGuests()) {
      <button class="btn wide caps soft" (click)="open('invitado')">{{ 'comprar-como-invitado' | translate }}</button>
    }
  </section>`,
})
export class ContinuarCompraV4Page {
  readonly params = input<object>({});

  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly page = thisPage();
  private readonly translate = inject(TranslateProvider);

  protected readonly takesGuests = computed(() => this.translate.isActive('activo-compra-como-invitado'));

  protected open(action: 'mi-cuenta' | 'invitado' | 'close'): void {
    this.globalVars.popoverAction = action;
    void this.page.close();
  }
}
