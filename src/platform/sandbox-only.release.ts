import type { CardForSession } from './card-gateway';
import type { SocialAccount } from './social-accounts';

// Releases have this file in place of `sandbox-only.ts`, until real plug-ins stand behind the classes of this folder.

/** Also writes to the console, because the app shows any failure with the same few words. */
function missing(what: string): Error {
  const error = new Error(`The phone's own side is missing: ${what}`);
  console.error(error.message);
  return error;
}

export async function addDeviceConsole(): Promise<void> {
  missing('the classes of src/platform only play a phone');
}
export async function chooseAccount(title: string): Promise<SocialAccount | 'failure' | null> {
  throw missing(title);
}
export async function sendCard(_card: CardForSession): Promise<boolean> {
  throw missing("the SDK of the bank's gateway");
}
