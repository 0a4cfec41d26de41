import type { ApiFrame } from './frame';

export function personOperations(_api: ApiFrame) {
  return {};
}
