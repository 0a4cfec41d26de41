import type { ApiFrame } from './frame';

export function storeCreditOperations(_api: ApiFrame) {
  return {};
}
