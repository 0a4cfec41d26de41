import type { CommerceClient } from './client';

export function personResources(_client: CommerceClient) {
  return {};
}
