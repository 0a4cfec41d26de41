import { Pipe, type PipeTransform } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { imageOperations } from '@services/shop/images';

/**
 * Returns the address of a product's picture. The dictionary decides whether it is built from the part number or is the
 * thumbnail.
 */
@Pipe({ name: 'builtImageUrl', pure: false })
export class BuiltImageUrlPipe implements PipeTransform {
  private readonly images = imageOperations();

  /** @param size the folder that replaces "/zoom/" in the address */
  transform(entry: CatalogEntryView | null | undefined, size = '/zoom/'): string {
    if (!entry) return '';
    if (!this.images.buildsAddresses()) return entry.thumbnail ?? '';
    return this.images.builtImgProducto(entry).replace('/zoom/', () => size);
  }
}
