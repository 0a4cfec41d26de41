import { booleanAttribute, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { settings } from '../../../settings';
import { cachedAddress } from './image-cache';

/**
 * A picture with a placeholder while it loads. If it can't be loaded, the fallback is shown, and if that fails too, the
 * shop's "no picture".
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
    '[style.height]': 'keepsOwnHeight() ? null : height()',
    '[style.min-height]': 'keepsOwnHeight() ? null : minHeight()',
    '[style.border-radius]': 'borderRadius()',
  },
})
export class IonImgLoaderComponent {
  /** The picture's address. Either name can be used. */
  readonly src = input<string | null>();
  readonly srcImg = input<string | null>();
  readonly fallbackUrl = input<string | null>();
  /** Describes the picture for screen readers; empty when the text beside it does so. */
  readonly alt = input('');
  /** Loads it before all other pictures: for the first one on a screen. */
  readonly eager = input(false, { transform: booleanAttribute });
  /** Shows a placeholder while the picture loads. */
  readonly spinner = input(true);

  /** The picture keeps its own height. Without this it fills its box as `backgroundSize` says. */
  readonly useImg = input(false);
  readonly backgroundSize = input<'cover' | 'contain'>('cover');
  readonly width = input<string | null>();
  readonly height = input<string | null>('100%');
  readonly minHeight = input<string | null>();
  readonly borderRadius = input<string | null>();
  readonly stylesImgBackground = input<Record<string, string>>({});

  /** True when the picture itself has loaded, false when it failed and another one, or none, is shown. */
  readonly imgLoaded = output<boolean>();
  /** In pixels: the size on the screen with `useImg`, else the picture's own size. */
  readonly imgLoadedSrcDetails = output<{ height: number; width: number }>();

  readonly errorImg = settings.noPicture;

  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly candidates = computed(() => {
    const wanted = this.src() || this.srcImg();
    return [wanted && cachedAddress(wanted), this.fallbackUrl(), this.errorImg];
  });
  /** How many addresses have failed. Starts at 0 again with a new picture, and when the connection changes. */
  private readonly failures = linkedSignal({
    source: () => [this.candidates(), this.globalVars.isConnectNetwork],
    computation: () => 0,
  });
  protected readonly address = computed(() => this.candidates().slice(this.failures()).find(Boolean));
  /** A picture has loaded. */
  readonly hideLoader = linkedSignal({ source: this.address, computation: () => false });
  protected readonly keepsOwnHeight = computed(() => this.useImg() && this.hideLoader());

  protected loaded(event: Event): void {
    const image = event.target as HTMLImageElement;
    const wanted = Boolean(this.address()) && this.address() === this.candidates()[0];
    this.hideLoader.set(true);
    this.imgLoaded.emit(wanted);
    if (!wanted) return;
    // Reading the size on the screen makes the browser lay out the page at once, so only do it where it is needed
    const [height, width] = this.useImg() ? [image.height, image.width] : [image.naturalHeight, image.naturalWidth];
    this.imgLoadedSrcDetails.emit({ height, width });
  }

  protected failed(): void {
    // The address may be in the list twice. Skip both, so that it isn't tried again
    this.failures.set(this.candidates().lastIndexOf(this.address()) + 1);
    if (!this.address()) this.imgLoaded.emit(false);
  }
}
