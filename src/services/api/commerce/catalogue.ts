import type { CommerceClient } from './client';

export function catalogueResources(_client: CommerceClient) {
  return {};
}
