/*
 * Builds the one injectable object that offers the operations of every domain listed in
 * `families`. Each factory receives the same `ApiFrame` and returns its group of operations. The
 * constructor passes these groups to `join` along with the new instance, and the merged interface
 * gives the class the matching types. One entry in the array therefore feeds both the running
 * object and its type.
 */
import { Injectable } from '@angular/core';
import { join, type Joined } from '@services/foundation/join';
import { addressBookOperations } from './facade/address-book';
import { cartOperations } from './facade/cart';
import { catalogueOperations } from './facade/catalogue';
import { contentOperations } from './facade/content';
import { engagementOperations } from './facade/engagement';
import { ApiFrame } from './facade/frame';
import { identityOperations } from './facade/identity';
import { loyaltyOperations } from './facade/loyalty';
import { ordersOperations } from './facade/orders';
import { paymentsOperations } from './facade/payments';
import { personOperations } from './facade/person';
import { promotionsOperations } from './facade/promotions';
import { returnsOperations } from './facade/returns';
import { searchOperations } from './facade/search';
import { shippingOperations } from './facade/shipping';
import { storeCreditOperations } from './facade/store-credit';
import { storesOperations } from './facade/stores';
import { wishlistsOperations } from './facade/wishlists';

function families(api: ApiFrame) {
  // `as const` keeps this a tuple, so that `Joined` sees a separate type at each position. Without
  // it, the type would widen to an array of one union.
  return [
    identityOperations(api),
    personOperations(api),
    loyaltyOperations(api),
    storeCreditOperations(api),
    addressBookOperations(api),
    contentOperations(api),
    engagementOperations(api),
    cartOperations(api),
    promotionsOperations(api),
    shippingOperations(api),
    ordersOperations(api),
    returnsOperations(api),
    paymentsOperations(api),
    catalogueOperations(api),
    searchOperations(api),
    storesOperations(api),
    wishlistsOperations(api),
  ] as const;
}

// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging, @typescript-eslint/no-empty-object-type
export interface ApiResourcesProvider extends Joined<ReturnType<typeof families>> {}

/** The service through which pages call the servers. Its operations are defined in `facade/`, one file per domain. */
@Injectable({ providedIn: 'root' })
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export class ApiResourcesProvider extends ApiFrame {
  constructor() {
    super();
    // This has to follow `super()`, because `this` can't be used earlier. The factories get the
    // instance itself as their frame.
    join(this, families(this));
  }
}
