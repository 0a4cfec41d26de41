/** The app version that the pretend phone reports. The keys of most switches in the dictionary end with it. */
export const appVersion = '4.2.0';

/** Dictionary entries that turn these features on. */
export const on = (...features: string[]) =>
  Object.fromEntries(features.map((feature) => [`${feature}-${appVersion}`, '1']));
