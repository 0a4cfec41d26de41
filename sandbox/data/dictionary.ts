import { DefaultDictionary } from '../../src/services/foundation/default-dictionary.ts';
import { FirstTexts } from '../../src/services/foundation/first-texts.ts';
import { accountTexts } from './account-texts.ts';
import { checkoutTexts } from './checkout-texts.ts';
import { plainerTexts } from './plainer-texts.ts';
import { shopTexts } from './shop-texts.ts';

/** The dictionary at the start. "{origin}" stands for the sandbox's own address. */
export const dictionary: Record<string, string> = {
  ...DefaultDictionary,
  ...FirstTexts,
  ...plainerTexts,
  ...shopTexts,
  ...accountTexts,
  ...checkoutTexts,
};
