import { base64Of } from '@/lib/text/bytes';

const CALLBACK_NAME = /^[A-Za-z_$][A-Za-z0-9_$]*$/;

export const isCallbackName = (name: unknown): name is string =>
  typeof name === 'string' && CALLBACK_NAME.test(name);

const base64 = (text: string) => base64Of(new TextEncoder().encode(text));

/**
 * Encodes a response in the format that the pages expect: the name of their callback, and the
 * result as JSON in URL-encoded base64.
 */
export const encodeReply = (callback: string, result: object): string =>
  JSON.stringify({ callback, value: encodeURIComponent(base64(JSON.stringify(result))) });
