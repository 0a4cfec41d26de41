/*
 * Opens the image viewer in a modal that grows out of a picture on the page and shrinks back into
 * it. `create` measures the picture and returns a handle; `present` on that handle loads the
 * component, creates the modal and hands it the two animations. Both compute the path between the
 * page and the full screen with `at`, from the elements that `partsOf` finds.
 */
import { inject, Injectable } from '@angular/core';
import { AnimationController } from '@ionic/angular/animation-controller';
import { ModalController } from '@services/foundation/overlays';

export interface ImageViewerParams {
  /** The picture's address. */
  image: string;
  /** Where the picture is on the page. The viewer opens from this place and closes back into it. */
  position: DOMRect;
}

export interface ImageViewerOverlay {
  present(options?: { animate?: boolean }): Promise<void>;
}

/** Shows a picture on the full screen. */
@Injectable({ providedIn: 'root' })
export class ImageViewerController {
  private readonly modals = inject(ModalController);
  private readonly animations = inject(AnimationController);

  /**
   * The place is measured here, not in `present`, so scrolling in between would make the animation
   * start from an old position. Values in `options` win over the measured ones, for example the
   * address of another image.
   */
  create(picture: HTMLImageElement, options: Partial<ImageViewerParams> = {}): ImageViewerOverlay {
    const params = { image: picture.src, position: picture.getBoundingClientRect(), ...options };
    return { present: ({ animate = true } = {}) => this.present(params, animate) };
  }

  private async present(params: ImageViewerParams, animated: boolean): Promise<void> {
    // Imported on demand, so the viewer's code isn't loaded before a picture is first opened.
    const { ImageViewerComponent } = await import('./image-viewer.component');
    const viewer = await this.modals.create({
      component: ImageViewerComponent,
      componentProps: { params },
      cssClass: 'image-viewer',
      animated,
      enterAnimation: (modal: HTMLElement) => this.enter(modal, params.position),
      leaveAnimation: (modal: HTMLElement) => this.leave(modal, params.position),
    });
    await viewer.present();
  }

  private enter(modal: HTMLElement, place: DOMRect) {
    const { picture, backdrop, frame } = partsOf(modal);
    // The frame gets the same value at both ends, which keeps the modal's own wrapper visible and
    // still while only the picture and backdrop move.
    return this.animations
      .create('image-viewer-enter')
      .duration(150)
      .easing('ease-in')
      .addAnimation([
        this.animations.create().addElement(frame).fromTo('opacity', 1, 1).fromTo('transform', 'none', 'none'),
        // With "none", a finished animation doesn't override the styles that a drag sets
        this.animations.create().fill('none').addElement(picture).fromTo('transform', at(place, picture), 'none'),
        this.animations.create().fill('none').addElement(backdrop).fromTo('opacity', 0.01, 1),
      ]);
  }

  private leave(modal: HTMLElement, place: DOMRect) {
    const { picture, backdrop } = partsOf(modal);
    // Read from the computed style, so a picture that was dragged or zoomed leaves from where it
    // is now. The same goes for the opacity of the backdrop.
    const { transform } = getComputedStyle(picture);
    return this.animations
      .create('image-viewer-leave')
      .duration(150)
      .easing('ease-in-out')
      .addAnimation([
        this.animations.create().addElement(picture).fromTo('transform', transform, at(place, picture)),
        this.animations.create().addElement(backdrop).fromTo('opacity', getComputedStyle(backdrop).opacity, 0),
      ]);
  }
}

/**
 * The wrapper is in the shadow root of the modal, the other two in its normal content. All three
 * must exist already, so call this only once the modal has rendered.
 */
function partsOf(modal: HTMLElement) {
  return {
    frame: modal.shadowRoot!.querySelector('.modal-wrapper')!,
    picture: modal.querySelector<HTMLElement>('.image')!,
    backdrop: modal.querySelector<HTMLElement>('.backdrop')!,
  };
}

/** Returns the transform that moves and scales the viewer's picture to a place on the page. */
function at(place: DOMRect, picture: HTMLElement): string {
  // The inline transform is taken off for the measurement, as it would distort the picture's own
  // box, and then put back.
  const { transform } = picture.style;
  picture.style.transform = 'none';
  const own = picture.getBoundingClientRect();
  picture.style.transform = transform;
  // Measures from centre to centre, because scaling keeps the centre in place. A place at left 20
  // with width 100 has its centre at 70; a picture 400 wide at left 0 has it at 200. That gives x
  // = -130 and a scale of 0.25.
  const x = place.left + place.width / 2 - (own.left + own.width / 2);
  const y = place.top + place.height / 2 - (own.top + own.height / 2);
  // The width alone sets the scale. A picture without a width yet keeps scale 1 instead of
  // dividing by 0.
  return `translate(${x}px, ${y}px) scale(${own.width ? place.width / own.width : 1})`;
}
