import { type Animation, createAnimation } from '@ionic/core/components';

interface Menu {
  width: number;
  menuInnerEl: HTMLElement;
  backdropEl: HTMLElement;
}

/** Opens the menu with the same dark backdrop as other overlays. With Ionic's own animation it would be lighter. */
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
