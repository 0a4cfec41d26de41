import type { ApiFrame } from './frame';

export function returnsOperations(_api: ApiFrame) {
  return {};
}
