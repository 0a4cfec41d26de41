import type { CommerceClient } from './client';

export function wishlistsResources(_client: CommerceClient) {
  return {};
}
