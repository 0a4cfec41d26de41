import type { CommerceClient } from './client';

export function searchResources(_client: CommerceClient) {
  return {};
}
