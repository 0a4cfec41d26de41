/** The version of the app on the pretend phone. The keys of most switches in the dictionary end with it. */
export const appVersion = '4.2.0';
