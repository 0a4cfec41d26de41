import type { CommerceClient } from './client';

export function shippingResources(_client: CommerceClient) {
  return {};
}
