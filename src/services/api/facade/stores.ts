import type { ApiFrame } from './frame';

export function storesOperations(_api: ApiFrame) {
  return {};
}
