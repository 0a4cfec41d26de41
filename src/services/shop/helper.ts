import { Injectable } from '@angular/core';
import { getErrorKeyCommerce } from '@services/api/errors';
import type { Subscription } from 'rxjs';
import { getDomicilioEspecifico } from './helper/address';
import { catalogueOperations, getCategoryNameByBread, getPrecioOferta, getSkuByAttr } from './helper/catalogue';
import { customerNumberOperations } from './helper/customer-numbers';
import { errorOperations } from './helper/errors';
import * as forms from './helper/forms';
import { getCustomImg, imageOperations } from './helper/images';
import { qrLandingOperations } from './helper/qr-landing';
import { hideBoxQr, hideBtnWhatsapp, screenEffectOperations, showBtnWhatsapp } from './helper/screen-effects';
import { goResultsFromSearch, searchBarOperations } from './helper/search-bar';
import { sessionOperations } from './helper/session';
import { emit, emitError, trace } from '@services/foundation/stream';
import * as values from '@services/foundation/values';

/** What needs no service is also there without an instance: `HelperProvider.isValid(…)`. */
const PlainFunctions = Object.assign(class {}, {
  ...values,
  ...forms,
  ...{ emit, emitError, getErrorKeyCommerce, getCustomImg, goResultsFromSearch },
  ...{ getSkuByAttr, getPrecioOferta, getCategoryNameByBread },
  ...{ showBtnWhatsapp, hideBtnWhatsapp, hideBoxQr },
});

function families() {
  const session = sessionOperations();
  const errors = errorOperations(session);
  return {
    ...session,
    ...errors,
    ...searchBarOperations(),
    ...catalogueOperations(),
    ...imageOperations(),
    getDomicilioEspecifico,
    ...customerNumberOperations(errors),
    ...qrLandingOperations(errors),
    ...screenEffectOperations(),
  };
}

// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging, @typescript-eslint/no-empty-object-type
export interface HelperProvider extends ReturnType<typeof families> {}

/** What many screens need, one file a family, in `helper/`. Services below it import the plain functions instead. */
@Injectable({ providedIn: 'root' })
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export class HelperProvider extends PlainFunctions {
  /** Traces every answer on the console. */
  static get debug(): boolean {
    return trace.on;
  }
  static set debug(on: boolean) {
    trace.on = on;
  }

  private readonly subscribesAll: Subscription[] = [];

  constructor() {
    super();
    Object.assign(this, families());
  }

  /** Keeps a subscription for `unsubscribe`. */
  addSubscribe(subscription?: Subscription | null): void {
    if (subscription) this.subscribesAll.push(subscription);
  }
  unsubscribe(): void {
    values.cleanSubscription(this.subscribesAll);
  }
}
