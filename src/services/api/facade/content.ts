import type { ApiFrame } from './frame';

export function contentOperations(_api: ApiFrame) {
  return {};
}
