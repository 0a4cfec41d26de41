import type { CardForSession } from './card-gateway';
import { phone } from './phone';
import { askPerson } from './phone-sheet';
import { type SocialAccount, socialAccounts } from './social-accounts';

// What only works with the sandbox. A release has `sandbox-only.release.ts` in its place.

/** Adds `window.device`, which controls the pretend phone. */
export const addDeviceConsole = (): Promise<unknown> => import('./device-console');

/** Asks the user which sample account to sign in with. Returns null when the user cancels. */
export function chooseAccount(title: string): Promise<SocialAccount | 'failure' | null> {
  const named = socialAccounts.map((one) => [`${one.first_name} ${one.last_name ?? ''}`.trim(), one]);
  return askPerson(title, { ...Object.fromEntries(named), Fallar: 'failure' });
}

/** Gives the card to the sandbox's bank. */
export async function sendCard({ sessionId, number, securityCode }: CardForSession): Promise<boolean> {
  const { answer, afterMs } = phone.cardGateway;
  if (answer === 'silence') return new Promise(() => undefined);
  await new Promise((resolve) => setTimeout(resolve, afterMs));
  if (answer === 'failure') return false;
  const cardNumber = `${number.slice(0, 6)}xxxxxx${number.slice(-4)}`;
  return fetch(`/bank/session/${sessionId}`, {
    method: 'PUT',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ cardNumber, securityCode }),
  }).then(
    ({ ok }) => ok,
    () => false,
  );
}
