import { Component, computed, inject, input, output } from '@angular/core';
import { TranslateProvider } from '@services/foundation/translate';
import { capitalised } from '@services/foundation/values';
import { MouseDragDirective } from '../../directives/mouse-drag.directive';
import { IonImgLoaderComponent } from '../img-loader/img-loader.component';
import { getCustomImg, imageOperations } from '@services/shop/images';

interface Department {
  name: string;
  img: string;
}
interface News {
  titulo: string;
}

/** Cards of departments or news that scroll sideways. */
@Component({
  selector: 'slider-multiple',
  imports: [IonImgLoaderComponent, MouseDragDirective],
  templateUrl: './slider-multiple.component.html',
  styleUrl: './slider-multiple.component.css',
})
export class SliderMultipleComponent<T extends object> {
  readonly slideElements = input<T[]>([]);
  readonly height = input('374px');
  readonly borderRadius = input<string>();
  readonly nameSlider = input<'departamentos' | 'noticias'>();
  readonly options = input<{ slidesPerView?: number; spaceBetween?: number }>({});
  readonly itemSelected = output<T>();

  private readonly translate = inject(TranslateProvider);
  private readonly images = imageOperations();

  protected readonly fallback = computed(() =>
    this.translate.instant(
      this.nameSlider() === 'noticias' ? 'falballback-url-noticia' : 'falballback-url-departamentos',
    ),
  );
  protected readonly cards = computed(() =>
    this.slideElements().map((element) =>
      this.nameSlider() === 'noticias'
        ? { element, picture: getCustomImg(element), title: (element as News).titulo }
        : {
            element,
            picture: this.images.getImgProducto((element as Department).img),
            title: capitalised((element as Department).name),
          },
    ),
  );
}
