import type { CommerceClient } from './client';

export function ordersResources(_client: CommerceClient) {
  return {};
}
