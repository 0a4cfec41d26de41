import type { ApiFrame } from './frame';

export function searchOperations(_api: ApiFrame) {
  return {};
}
