import { base64Of } from '@/lib/text/bytes';

const NAME = /^[A-Za-z_$][A-Za-z0-9_$]*$/;

export const isCallback = (name: unknown): name is string =>
  typeof name === 'string' && NAME.test(name);

const base64 = (text: string) => base64Of(new TextEncoder().encode(text));

/** As the pages read it: the function that takes the answer, and the answer, packed. */
export const replyPayload = (callback: string, result: object): string =>
  JSON.stringify({ callback, value: encodeURIComponent(base64(JSON.stringify(result))) });
