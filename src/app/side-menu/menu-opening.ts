import { type Animation, createAnimation } from '@ionic/core/components';

interface Menu {
  width: number;
  menuInnerEl: HTMLElement;
  backdropEl: HTMLElement;
}

/** The menu glides in and the page behind it grows as dark as below all that lies over it; the framework's own stays pale. */
export function menuOpening({ width, menuInnerEl, backdropEl }: Menu): Animation {
  const glide = createAnimation().addElement(menuInnerEl);
  const shade = createAnimation().addElement(backdropEl);
  return createAnimation()
    .duration(320)
    .easing('cubic-bezier(0.2, 0.8, 0.2, 1)')
    .addAnimation([
      glide.fromTo('transform', `translateX(${-width - 8}px)`, 'translateX(0px)'),
      shade.fromTo('opacity', 0.01, 1),
    ]);
}
