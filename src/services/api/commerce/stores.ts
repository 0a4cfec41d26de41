import type { CommerceClient } from './client';

export function storesResources(_client: CommerceClient) {
  return {};
}
