import { appVersion } from '../../src/platform/app-version.ts';

export { appVersion };

/** Dictionary entries that turn these features on. */
export const on = (...features: string[]) =>
  Object.fromEntries(features.map((feature) => [`${feature}-${appVersion}`, '1']));
