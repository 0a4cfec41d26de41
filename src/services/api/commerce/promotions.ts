import type { CommerceClient } from './client';

export function promotionsResources(_client: CommerceClient) {
  return {};
}
