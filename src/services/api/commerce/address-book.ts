import type { CommerceClient } from './client';

export function addressBookResources(_client: CommerceClient) {
  return {};
}
