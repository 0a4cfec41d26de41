import type { ApiFrame } from './frame';

export function addressBookOperations(_api: ApiFrame) {
  return {};
}
