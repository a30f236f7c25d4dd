/** Returns two lower-case hex digits for each byte. */
export const hexOf = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');

export const base64Of = (bytes: Uint8Array): string =>
  btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));

/** Decodes base64, including the variant for URLs with "-" and "_". */
export function base64ToBytes(text: string): Uint8Array<ArrayBuffer> {
  const characters = atob(text.replaceAll('-', '+').replaceAll('_', '/'));
  const bytes = new Uint8Array(characters.length);
  // `Uint8Array.from` takes ten times as long, which matters for whole responses.
  for (let index = 0; index < characters.length; index += 1)
    bytes[index] = characters.charCodeAt(index);
  return bytes;
}
