export const bytes = (text: string) => new TextEncoder().encode(text);

/** In hexadecimal digits. */
export const hex = (data: ArrayBuffer) =>
  Array.from(new Uint8Array(data), (byte) => byte.toString(16).padStart(2, '0')).join('');

/** SHA-256 in hexadecimal digits. */
export async function digest(text: string): Promise<string> {
  return hex(await crypto.subtle.digest('SHA-256', bytes(text)));
}

/** Base64 of a text with any letters. */
export const base64 = (text: string): string => btoa(String.fromCharCode(...bytes(text)));
