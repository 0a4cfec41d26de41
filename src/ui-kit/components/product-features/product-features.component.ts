import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FeatureLink, FeatureLinksProvider } from '@services/shop/feature-links';
import { SafeHtmlPipe } from '../../pipes/safe-html.pipe';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IconComponent } from '../icon/icon.component';
import { IonImgLoaderComponent } from '../img-loader/img-loader.component';

/** What the shop offers with every product: delivery, returns, ways to pay, and help. */
@Component({
  selector: 'product-features',
  imports: [IconComponent, IonImgLoaderComponent, SafeHtmlPipe, TranslatePipe],
  template: `<ul>
    @for (feature of features; track feature.link) {
      <li>
        <span class="dot"><img-loader [src]="feature.icon | translate" width="24px" height="24px" /></span>
        <h3 #title [innerHTML]="feature.title | translate | safeHtml"></h3>
        <p [innerHTML]="feature.info | translate | safeHtml"></p>
        @if (content()) {
          <button
            class="link"
            attr.aria-label="{{ 'mas-informacion' | translate }} {{ title.textContent }}"
            (click)="links.open(feature.link, content()!)"
          >
            {{ 'mas-informacion' | translate }} <app-icon name="next" small />
          </button>
        }
      </li>
    }
  </ul>`,
  styleUrl: './product-features.component.css',
})
export class ProductFeaturesComponent {
  protected readonly links = inject(FeatureLinksProvider);
  protected readonly content = toSignal(this.links.read());

  protected readonly features = [
    {
      icon: 'icon-envio-detalles-producto',
      title: 'envio-gratis-incluido-a-toda-la-republica-mexicana',
      info: 'envio-gratis-incluido-a-toda-la-republica-mexicana-info',
      link: FeatureLink.DELIVERY,
    },
    {
      icon: 'icon-devolucion-detalles-producto',
      title: 'no-te-quedo-o-convencio',
      info: 'cambialo-sin-costo-tienes-30-dias-habiles',
      link: FeatureLink.RETURNS,
    },
    {
      icon: 'icon-credito-devolucion-detalles-producto',
      title: 'multiple-formas-de-pago',
      info: 'multiple-formas-de-pago-info',
      link: FeatureLink.PAYMENT,
    },
    {
      icon: 'icon-tienes-dudas-detalles-producto',
      title: 'tienes-dudas',
      info: 'tienes-dudas-info',
      link: FeatureLink.HELP,
    },
  ];
}
