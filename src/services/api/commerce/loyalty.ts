import type { CommerceClient } from './client';

export function loyaltyResources(_client: CommerceClient) {
  return {};
}
