import type { ApiFrame } from './frame';

export function wishlistsOperations(_api: ApiFrame) {
  return {};
}
