import { Pipe, type PipeTransform } from '@angular/core';
import { imageOperations } from '@services/shop/helper/images';

/** The full address of a product's picture, whose base address comes with the dictionary. */
@Pipe({ name: 'productImage', pure: false })
export class ProductImagePipe implements PipeTransform {
  private readonly images = imageOperations();

  transform(path: string | null | undefined): string {
    return path ? this.images.getImgProducto(path) : '';
  }
}
