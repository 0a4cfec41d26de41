import type { ApiFrame } from './frame';

export function cartOperations(_api: ApiFrame) {
  return {};
}
