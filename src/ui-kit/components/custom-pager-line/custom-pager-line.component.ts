import { Component, input } from '@angular/core';

/** A thin line under a slider, on which a bar marks the position of the current slide. */
@Component({
  selector: 'custom-pager-line',
  template: `<div class="pager content-custom-pager" aria-hidden="true">
    <i
      class="content-custom-pager-line"
      [style.width.%]="100 / cantidadSlides()"
      [style.transform]="'translateX(' + positionSlide() * 100 + '%)'"
    ></i>
  </div>`,
})
export class CustomPagerLineComponent {
  readonly cantidadSlides = input(1);
  readonly positionSlide = input(0);
}
