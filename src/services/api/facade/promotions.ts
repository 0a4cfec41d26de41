import type { ApiFrame } from './frame';

export function promotionsOperations(_api: ApiFrame) {
  return {};
}
