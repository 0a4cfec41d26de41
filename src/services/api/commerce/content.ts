import type { CommerceClient } from './client';

export function contentResources(_client: CommerceClient) {
  return {};
}
