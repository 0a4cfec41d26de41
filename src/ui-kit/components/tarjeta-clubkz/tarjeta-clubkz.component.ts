import { Component, input } from '@angular/core';
import { TranslatePipe } from '../../pipes/translate.pipe';
import { IonImgLoaderComponent } from '../img-loader/img-loader.component';

/** The card that a page is about: the name of its owner, its number and a small picture, below the header. */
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
  /** The card number, already masked. */
  readonly tarjeta = input.required<string>();
  readonly imgSrc = input<string>();
}
