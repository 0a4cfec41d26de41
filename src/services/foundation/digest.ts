const bytes = (text: string) => new TextEncoder().encode(text);

/** SHA-256 in hexadecimal digits. */
export async function digest(text: string): Promise<string> {
  const hash = await crypto.subtle.digest('SHA-256', bytes(text));
  return Array.from(new Uint8Array(hash), (byte) => byte.toString(16).padStart(2, '0')).join('');
}

/** Base64 of a text with any letters. */
export const base64 = (text: string): string => btoa(String.fromCharCode(...bytes(text)));
