import type { ApiFrame } from './frame';

export function identityOperations(_api: ApiFrame) {
  return {};
}
