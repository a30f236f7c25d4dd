const NAME = /^[A-Za-z_$][A-Za-z0-9_$]*$/;

export const isCallback = (name: unknown): name is string =>
  typeof name === 'string' && NAME.test(name);

function base64(text: string): string {
  const bytes = new TextEncoder().encode(text);
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}

/** As the pages read it: the function that takes the answer, and the answer, packed. */
export const replyPayload = (callback: string, result: object): string =>
  JSON.stringify({ callback, value: encodeURIComponent(base64(JSON.stringify(result))) });
