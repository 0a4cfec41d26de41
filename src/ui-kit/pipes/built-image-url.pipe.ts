import { Pipe, type PipeTransform } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { imageOperations } from '@services/shop/helper/images';

/** A catalogue entry's picture: built from its part number where that is switched on, else its thumbnail. */
@Pipe({ name: 'builtImageUrl', pure: false })
export class BuiltImageUrlPipe implements PipeTransform {
  private readonly images = imageOperations();

  /** @param size the folder that takes the place of "/zoom/" */
  transform(entry: CatalogEntryView | null | undefined, size = '/zoom/'): string {
    if (!entry) return '';
    if (!this.images.buildsAddresses()) return entry.thumbnail ?? '';
    return this.images.builtImgProducto(entry).replace('/zoom/', () => size);
  }
}
