import { Directive, inject } from '@angular/core';
import { Device } from '@platform/device';

/** Makes a plain input look like the app's other text fields. */
@Directive({ selector: '[custom-vanilla-input]', host: { '[class]': 'classes' } })
export class CustomVanillaInputDirective {
  protected readonly classes = inject(Device).isAndroid ? 'text-input text-input-md' : 'text-input-ios';
}
