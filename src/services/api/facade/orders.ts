import type { ApiFrame } from './frame';

export function ordersOperations(_api: ApiFrame) {
  return {};
}
