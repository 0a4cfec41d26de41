import { Component, computed, type ElementRef, inject, input, output, signal, viewChild } from '@angular/core';
import type { Attraction } from '@services/api/records/content';
import { TranslateProvider } from '@services/foundation/translate';
import { IonImgLoaderComponent } from '../img-loader/img-loader.component';
import { MouseDragDirective } from '../../directives/mouse-drag.directive';
import { ProductImagePipe } from '../../pipes/product-image.pipe';

interface Slide {
  record: Attraction;
  picture: string;
  title: string;
  /** Text of the button; empty when there is none. */
  button: string;
  tappable: boolean;
}

/** A full-width square slider: banners with title and button, or the photos of a product. */
@Component({
  selector: 'banner-informacion',
  imports: [IonImgLoaderComponent, MouseDragDirective, ProductImagePipe],
  templateUrl: './banner-informacion.component.html',
  styleUrl: './banner-informacion.component.css',
})
export class BannerInformacionComponent {
  readonly items = input<(Attraction | { img: string })[]>([]);
  /** Address of a picture that is already loaded. It is shown until the first photo has loaded. */
  readonly preview = input('');
  readonly nameSlider = input<'bannerPrincipal' | 'producto'>('bannerPrincipal');
  readonly ionSlideTap = output<{ slideSelect: Attraction }>();
  readonly ionSlideWillChange = output<{ index: number }>();
  readonly ionSlideDidChange = output<{ index: number }>();

  private readonly translate = inject(TranslateProvider);
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');
  private position = 0;

  protected readonly firstPhotoLoaded = signal(false);
  protected readonly photos = computed(() =>
    this.nameSlider() === 'producto' ? (this.items() as { img: string }[]) : [],
  );
  protected readonly banners = computed<Slide[]>(() =>
    this.nameSlider() === 'producto' ? [] : (this.items() as Attraction[]).map((record) => this.slide(record)),
  );

  private slide(record: Attraction): Slide {
    const hasButton = record.tiene_boton === '1';
    const hasAction = Number(record.action?.tipo ?? -1) !== 0;
    return {
      record,
      picture: record.img?.path ?? '',
      title: record.descripcion === '.' ? '' : (record.descripcion ?? ''),
      button: hasButton && hasAction ? record.texto_boton || this.translate.instant('conocelo') : '',
      tappable: !hasButton,
    };
  }

  /** The current slide is the one nearest to the middle. It changes while the finger still moves. */
  protected onScroll(): void {
    const index = this.nearest();
    if (index === this.position || index >= this.items().length) return;
    this.position = index;
    this.ionSlideWillChange.emit({ index });
  }
  protected onScrollEnd(): void {
    if (this.nearest() < this.items().length) this.ionSlideDidChange.emit({ index: this.nearest() });
  }
  private nearest(): number {
    const track = this.track().nativeElement;
    return Math.round(track.scrollLeft / track.clientWidth);
  }
}
