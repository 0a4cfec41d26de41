import type { ApiFrame } from './frame';

export function paymentsOperations(_api: ApiFrame) {
  return {};
}
