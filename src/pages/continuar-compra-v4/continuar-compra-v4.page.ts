import { Component, computed, inject } from '@angular/core';
import { thisPage } from '@services/foundation/this-page';
import { TranslateProvider } from '@services/foundation/translate';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';

declare module '@services/foundation/navigation' {
  interface PageAnswers {
    ContinuarCompraV4Page: 'mi-cuenta' | 'invitado';
  }
}

/** Asks a guest whether to buy with an account or as a guest. */
@Component({
  selector: 'page-continuar-compra-v4',
  imports: [IconComponent, TranslatePipe],
  template: `<section class="continue">
    <button class="tap" [attr.aria-label]="'cerrar' | translate" (click)="page.close()">
      <app-icon name="close" />
    </button>
    <h2 class="eyebrow">{{ 'como-quieres-continuar-tu-compra' | translate }}</h2>
    <hr class="rule" />
    <button class="btn wide caps" (click)="page.close('mi-cuenta')">{{ 'comprar-con-mi-cuenta' | translate }}</button>
    @if (takesGuests()) {
      <button class="btn wide caps soft" (click)="page.close('invitado')">
        {{ 'comprar-como-invitado' | translate }}
      </button>
    }
  </section>`,
  styles: `
    .continue {
      position: relative;
      display: grid;
      gap: var(--s2);
      padding: var(--gutter);
      background: var(--card);
    }
    .continue .tap {
      position: absolute;
      top: var(--s3);
      right: var(--s3);
    }
    .continue h2 {
      padding-right: var(--s6);
      line-height: 1.35;
    }
    .continue .rule {
      margin: var(--s2) 0;
    }
  `,
})
export class ContinuarCompraV4Page {
  protected readonly page = thisPage<'ContinuarCompraV4Page'>();
  private readonly translate = inject(TranslateProvider);

  protected readonly takesGuests = computed(() => this.translate.isActive('activo-compra-como-invitado'));
}
