/** The version that the pretend phone reports. Most switches of the dictionary carry it in their keys. */
export const appVersion = '4.2.0';
