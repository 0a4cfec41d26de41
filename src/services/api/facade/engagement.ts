import type { ApiFrame } from './frame';

export function engagementOperations(_api: ApiFrame) {
  return {};
}
