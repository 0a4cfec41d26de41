import type { ApiFrame } from './frame';

export function loyaltyOperations(_api: ApiFrame) {
  return {};
}
