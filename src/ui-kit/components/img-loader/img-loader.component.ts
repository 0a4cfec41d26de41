import { booleanAttribute, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { settings } from '../../../settings';
import { cachedAddress } from './image-cache';

/**
 * A picture that loads behind a placeholder of its own size. When its address fails, the fallback takes its place,
 * and the shop's "no picture" when that fails too.
 */
@Component({
  selector: 'ion-img-loader, img-loader',
  template: `
    @if (spinner() && address() && !hideLoader()) {
      <span class="bone"></span>
    }
    @if (address(); as address) {
      <img
        [attr.loading]="eager() ? 'eager' : 'lazy'"
        [attr.fetchpriority]="eager() ? 'high' : null"
        [src]="address"
        [alt]="alt()"
        [class.coming]="!hideLoader()"
        [style.object-fit]="useImg() ? null : backgroundSize()"
        [style]="stylesImgBackground()"
        (load)="loaded($event)"
        (error)="failed()"
      />
    }
  `,
  styleUrl: './img-loader.component.css',
  host: {
    '[class.natural]': 'useImg()',
    '[style.width]': 'width()',
    '[style.height]': 'boxHeight()',
    '[style.min-height]': 'minHeight()',
    '[style.border-radius]': 'borderRadius()',
  },
})
export class IonImgLoaderComponent {
  /** The picture's address, under either name. */
  readonly src = input<string | null>();
  readonly srcImg = input<string | null>();
  readonly fallbackUrl = input<string | null>();
  /** Says what the picture shows; empty when the text beside it does. */
  readonly alt = input('');
  /** For the first picture on a screen: load it before all others. */
  readonly eager = input(false, { transform: booleanAttribute });
  /** Shows a placeholder while the picture loads. */
  readonly spinner = input(true);

  /** The picture has its own height. Else it fills its box, and `backgroundSize` tells how. */
  readonly useImg = input(false);
  readonly backgroundSize = input<'cover' | 'contain'>('cover');
  readonly width = input<string | null>();
  readonly height = input<string | null>('100%');
  readonly minHeight = input<string | null>();
  readonly borderRadius = input<string | null>();
  readonly stylesImgBackground = input<Record<string, string>>({});

  /** True when the picture itself has loaded, false when another took its place. */
  readonly imgLoaded = output<boolean>();
  /** The size in pixels at which it is shown. */
  readonly imgLoadedSrcDetails = output<{ height: number; width: number }>();

  readonly errorImg = settings.noPicture;

  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly candidates = computed(() => {
    const wanted = this.src() || this.srcImg();
    return [wanted && cachedAddress(wanted), this.fallbackUrl(), this.errorImg];
  });
  /** How many addresses have failed; begins anew with another picture, and when the connection changes. */
  private readonly failures = linkedSignal({
    source: () => [this.candidates(), this.globalVars.isConnectNetwork],
    computation: () => 0,
  });
  protected readonly address = computed(() => this.candidates().slice(this.failures()).find(Boolean));
  /** A picture stands. */
  readonly hideLoader = linkedSignal({ source: this.address, computation: () => false });
  protected readonly boxHeight = computed(() => (this.useImg() && this.hideLoader() ? null : this.height()));

  protected loaded(event: Event): void {
    const image = event.target as HTMLImageElement;
    const wanted = Boolean(this.address()) && this.address() === this.candidates()[0];
    this.hideLoader.set(true);
    this.imgLoaded.emit(wanted);
    if (!wanted) return;
    // Its size on the screen is read only where it counts: that makes the browser lay out the page at once
    const [height, width] = this.useImg() ? [image.height, image.width] : [image.naturalHeight, image.naturalWidth];
    this.imgLoadedSrcDetails.emit({ height, width });
  }

  protected failed(): void {
    // Past the last place of this address: it is not tried twice
    this.failures.set(this.candidates().lastIndexOf(this.address()) + 1);
    if (!this.address()) this.imgLoaded.emit(false);
  }
}
