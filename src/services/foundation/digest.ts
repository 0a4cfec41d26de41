export const bytes = (text: string) => new TextEncoder().encode(text);

export const hex = (data: ArrayBuffer) =>
  Array.from(new Uint8Array(data), (byte) => byte.toString(16).padStart(2, '0')).join('');

/** Returns the SHA-256 hash of a text in hexadecimal. */
export async function digest(text: string): Promise<string> {
  return hex(await crypto.subtle.digest('SHA-256', bytes(text)));
}

/** Encodes a text in Base64. Unlike `btoa` alone, it accepts every character. */
export const base64 = (text: string): string => btoa(String.fromCharCode(...bytes(text)));
