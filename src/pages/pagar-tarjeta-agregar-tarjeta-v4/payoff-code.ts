import type { PayoffAnswer } from '@services/api/records/store-credit';

/** What the request ended with: the reply, or the failure with the text of the reply in `error`. */
export type PayoffReply = (PayoffAnswer & { status?: number; error?: string }) | null;

/**
 * Returns the payment service's own code, which is the `header` of its reply, whatever the HTTP status. Without it only
 * one thing is certain: with a status from 400 to 499 nothing was paid. Returns 0 when nobody knows how it ended.
 */
export function payoffCode(reply: PayoffReply): number {
  const { status = 0, error } = reply ?? {};
  return Number((error ? parsed(error) : reply)?.header) || (status < 500 ? status : 0);
}

function parsed(text: string): PayoffAnswer | null {
  try {
    return JSON.parse(text) as PayoffAnswer | null;
  } catch {
    return null;
  }
}
