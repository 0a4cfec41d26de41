import { shopTexts } from './shop-texts.ts';

/** What the dictionary serves. "{origin}" stands for the sandbox's own address. */
export const dictionary: Record<string, string> = {
  ...shopTexts,
};
