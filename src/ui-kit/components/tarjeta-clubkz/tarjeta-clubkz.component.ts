import { Component, input } from '@angular/core';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IonImgLoaderComponent } from '../img-loader/img-loader.component';

/** Whose card a page is about: name, number and a small picture, under the bar. */
@Component({
  selector: 'tarjeta-clubkz',
  imports: [IonImgLoaderComponent, TranslatePipe],
  template: `<h2>{{ nombre() }}</h2>
    <p>{{ tarjeta() }}</p>
    <img-loader [src]="imgSrc() ?? ('imagen-tarjeta-clubkz-puntos' | translate)" [height]="null" />`,
  host: { class: 'under-bar holder' },
})
export class TarjetaClubkzComponent {
  readonly nombre = input.required<string>();
  /** As it is shown: but for its last digits. */
  readonly tarjeta = input.required<string>();
  readonly imgSrc = input<string>();
}
