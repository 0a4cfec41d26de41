import type { CommerceClient } from './client';

export function cartResources(_client: CommerceClient) {
  return {};
}
