import { inject, Pipe, type PipeTransform } from '@angular/core';
import type { CatalogEntryView } from '@services/api/records/catalogue';
import { GlobalVarsProvider } from '@services/foundation/global-vars';
import { imageOperations } from '@services/shop/helper/images';
import { TranslateProvider } from '@services/foundation/translate';

const SETTING = 'carga-de-imagenes-de-url-construida';

/** A catalogue entry's picture: built from its part number where that is switched on, else its thumbnail. */
@Pipe({ name: 'builtImageUrl', pure: false })
export class BuiltImageUrlPipe implements PipeTransform {
  private readonly dictionary = inject(TranslateProvider);
  private readonly globalVars = inject(GlobalVarsProvider);
  private readonly images = imageOperations();

  /** @param size the folder that takes the place of "/zoom/" */
  transform(entry: CatalogEntryView | null | undefined, size = '/zoom/'): string {
    if (!entry) return '';
    if (!this.dictionary.isActive(SETTING)) return entry.thumbnail ?? '';
    const prefix = this.dictionary.setting(`prefix-${SETTING}`) ?? '';
    const suffix = this.dictionary.setting(`sufix-${SETTING}`) ?? '';
    const address = prefix + productCode(entry) + suffix.replace('{index}', '1');
    return this.images.getImgProducto(address).replace('/zoom/', () => size);
  }
}

/** What the picture's file is named after: all SKUs of a product share it. */
function productCode({ catalogEntryTypeCode, partNumber }: CatalogEntryView): string {
  const code = { ItemBean: partNumber.split('-').slice(0, 2).join('-'), ProductBean: partNumber }[catalogEntryTypeCode];
  return (code ?? '').replace(/^00/, '');
}
