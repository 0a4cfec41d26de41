import { Injectable } from '@angular/core';
import { join, type Joined } from '@services/foundation/join';
import { catalogueOperations } from './helper/catalogue';
import { imageOperations } from './helper/images';
import { screenEffectOperations } from './helper/screen-effects';
import { searchBarOperations } from './helper/search-bar';

const families = () =>
  [searchBarOperations(), catalogueOperations(), imageOperations(), screenEffectOperations()] as const;

// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging, @typescript-eslint/no-empty-object-type
export interface HelperProvider extends Joined<ReturnType<typeof families>> {}

/**
 * What many screens need and what needs other services, one file a family, in `helper/`. What needs none is a plain
 * function, there and in `foundation/values`, and is imported.
 */
@Injectable({ providedIn: 'root' })
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export class HelperProvider {
  constructor() {
    join(this, families());
  }
}
