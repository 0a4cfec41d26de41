import { Pipe, type PipeTransform } from '@angular/core';
import { imageOperations } from '@services/shop/images';

/**
 * Returns the full address of a product's picture. The pipe is impure because the first part of the address can change
 * when the dictionary arrives.
 */
@Pipe({ name: 'productImage', pure: false })
export class ProductImagePipe implements PipeTransform {
  private readonly images = imageOperations();

  transform(path: string | null | undefined): string {
    return path ? this.images.getImgProducto(path) : '';
  }
}
