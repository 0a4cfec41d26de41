/** The app version that the pretend phone reports. The keys of most switches in the dictionary end with it. */
export const appVersion = '4.2.0';
