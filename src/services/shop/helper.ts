import { Injectable } from '@angular/core';
import { join, type Joined } from '@services/foundation/join';
import { catalogueOperations } from './helper/catalogue';
import { customerNumberOperations } from './helper/customer-numbers';
import { errorOperations } from './helper/errors';
import { imageOperations } from './helper/images';
import { qrLandingOperations } from './helper/qr-landing';
import { screenEffectOperations } from './helper/screen-effects';
import { searchBarOperations } from './helper/search-bar';
import { sessionOperations } from './helper/session';

function families() {
  const session = sessionOperations();
  const errors = errorOperations(session);
  return [
    session,
    errors,
    searchBarOperations(),
    catalogueOperations(),
    imageOperations(),
    customerNumberOperations(errors),
    qrLandingOperations(errors),
    screenEffectOperations(),
  ] as const;
}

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
