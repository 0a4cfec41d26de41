import type { CommerceClient } from './client';

export function paymentsResources(_client: CommerceClient) {
  return {};
}
