import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';

const PAGES = ['datos-envio', 'forma-pago', 'resumen'];

/** The steps of a purchase: those that are done, the current one, and those to come. */
@Component({
  selector: 'progreso-compra',
  imports: [IconComponent, TranslatePipe],
  template: `<ol>
    @for (step of steps(); track step.name) {
      <li [class]="step.state" [attr.aria-current]="step.state === 'en-proceso' ? 'step' : null">
        {{ step.name | translate }}
        @if (step.state === 'realizado') {
          <app-icon name="check" />
        }
      </li>
    }
  </ol>`,
  styleUrl: './progreso-compra.component.css',
})
export class ProgresoCompraComponent {
  /** The name of the current page, one of `PAGES`. */
  readonly pagina = input<string>();

  protected readonly steps = computed(() => {
    const current = PAGES.indexOf(this.pagina() ?? '') + 1;
    return ['carrito', 'direccion', 'pago', 'resumen'].map((name, at) => ({
      name,
      state: at === 0 || at < current ? 'realizado' : at === current ? 'en-proceso' : '',
    }));
  });
}
