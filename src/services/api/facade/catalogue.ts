import type { ApiFrame } from './frame';

export function catalogueOperations(_api: ApiFrame) {
  return {};
}
