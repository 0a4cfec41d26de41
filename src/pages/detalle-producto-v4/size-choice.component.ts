import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { FeatureFlags } from '@services/foundation/constants';
import { TapticEngineProvider } from '@services/foundation/haptics';
import { NavigationProvider } from '@services/foundation/navigation';
import { TranslateProvider } from '@services/foundation/translate';
import { IconComponent } from '@ui-kit/components/icon/icon.component';
import { LoadStateComponent } from '@ui-kit/components/load-state/load-state.component';
import { TranslatePipe } from '@ui-kit/pipes/translate.pipe';
import { ProductDetail, type Size } from './product-detail';
import { MarkedSize } from './marked-size';

/** The sizes that are sold online, and the button that adds the chosen one to the cart. */
@Component({
  selector: 'size-choice',
  imports: [IconComponent, LoadStateComponent, TranslatePipe],
  templateUrl: './size-choice.component.html',
  styles: `
    :host {
      display: block;
    }
    .bone {
      height: 48px;
    }
    .btn {
      margin-bottom: var(--s1);
    }
    /* Cancels the side margins that load-state has itself. */
    load-state {
      display: block;
      margin: 0 calc(-1 * var(--gutter));
    }
  `,
})
export class SizeChoiceComponent {
  /** Also shows a button to look for the size in the stores. */
  readonly withStores = input(false, { transform: booleanAttribute });

  private readonly haptics = inject(TapticEngineProvider);
  private readonly navigation = inject(NavigationProvider);
  private readonly translate = inject(TranslateProvider);
  protected readonly detail = inject(ProductDetail);
  protected readonly markedSize = inject(MarkedSize);

  protected readonly notifies = computed(
    () => this.translate.isActive('activo-notificar-disponibilidad') && !this.detail.electronics(),
  );
  protected readonly findsStores = computed(
    () =>
      this.withStores() &&
      FeatureFlags.disponibilidad &&
      this.translate.isActive('activo-disponibilidad-tienda-fisica'),
  );

  protected choose(size: Size): void {
    this.haptics.impact();
    this.detail.choose(size);
  }
  protected notifyMe(): void {
    void this.navigation.openModal('ModalNotificarmeDisponibilidadPage', {
      productBean: this.detail.product()!,
    });
  }
}
