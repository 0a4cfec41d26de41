import type { CommerceClient } from './client';

export function returnsResources(_client: CommerceClient) {
  return {};
}
