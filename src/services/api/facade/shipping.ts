import type { ApiFrame } from './frame';

export function shippingOperations(_api: ApiFrame) {
  return {};
}
