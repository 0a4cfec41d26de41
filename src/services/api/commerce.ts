/*
 * Assembles the single injectable client for the commerce and search servers. `families` builds
 * one group of request methods per domain around the same client, and the constructor joins these
 * groups onto that client, so callers find them on one object. Because the groups share the
 * instance, they also share its store id, session cookie and response cache.
 */
import { Injectable } from '@angular/core';
import { join, type Joined } from '@services/foundation/join';
import { addressBookResources } from './commerce/address-book';
import { cartResources } from './commerce/cart';
import { catalogueResources } from './commerce/catalogue';
import { CommerceClient } from './commerce/client';
import { contentResources } from './commerce/content';
import { identityResources } from './commerce/identity';
import { loyaltyResources } from './commerce/loyalty';
import { ordersResources } from './commerce/orders';
import { paymentsResources } from './commerce/payments';
import { personResources } from './commerce/person';
import { promotionsResources } from './commerce/promotions';
import { returnsResources } from './commerce/returns';
import { searchResources } from './commerce/search';
import { shippingResources } from './commerce/shipping';
import { storesResources } from './commerce/stores';
import { wishlistsResources } from './commerce/wishlists';

function families(client: CommerceClient) {
  // `as const` keeps the result a tuple with the exact type of each group. A plain array would
  // have one union as its element type, and the interface below is derived from this type.
  return [
    identityResources(client),
    personResources(client),
    loyaltyResources(client),
    addressBookResources(client),
    contentResources(client),
    cartResources(client),
    shippingResources(client),
    promotionsResources(client),
    ordersResources(client),
    returnsResources(client),
    paymentsResources(client),
    catalogueResources(client),
    searchResources(client),
    storesResources(client),
    wishlistsResources(client),
  ] as const;
}

// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging, @typescript-eslint/no-empty-object-type
export interface ApiCommerceProvider extends Joined<ReturnType<typeof families>> {}

/** The requests to the commerce and search servers. They are defined in `commerce/`, one file per domain. */
@Injectable({ providedIn: 'root' })
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export class ApiCommerceProvider extends CommerceClient {
  constructor() {
    super();
    // The merged interface exists only at compile time, so this call has to supply the methods at
    // run time. It must follow `super()`, before which `this` can't be used.
    join(this, families(this));
  }
}
