import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';
import type { ServerText } from './inLanguage';

/** Parsed request to the exchange, with the account of its sender. */
export interface Call {
  exchange: Exchange;
  /** Account of the token in the request, or null if the user isn't signed in. */
  account: Account | null;
  body: Record<string, unknown>;
  query: Record<string, string>;
  /** Path parameters, such as `:id`. */
  params: Record<string, string>;
  headers: Record<string, string | string[] | undefined>;
}

/**
 * Returns the random ID of the phone or browser, or "" if the client sent none. The ID is secret:
 * no other client knows it.
 */
export const deviceIdOf = (headers: Call['headers']) => String(headers['persistent-uuid'] ?? '');

export interface SignedInCall extends Call {
  account: Account;
}

export interface Route {
  method: 'GET' | 'POST';
  path: string;
  signedIn: boolean;
  /** Returns the `data` of the response, or a `RawResponse`, `StreamedResponse` or `Redirect`. */
  handle(call: Call): unknown;
}

/** Response without an envelope, such as an image or a page. */
export class RawResponse {
  /** Whether browsers and proxies must not cache the response. */
  readonly isPrivate: boolean;

  constructor(
    readonly type: string,
    readonly body: string | Uint8Array,
    { isPrivate = false } = {},
  ) {
    this.isPrivate = isPrivate;
  }
}

/** Response without an envelope that is sent while it is being produced. */
export class StreamedResponse {
  constructor(
    readonly type: string,
    /** Called again if the browser repeats the request. */
    readonly begin: () => AsyncIterable<Uint8Array>,
  ) {}
}

export class Redirect {
  constructor(readonly url: string) {}
}

/** Error that the exchange sends as an envelope with this code and message. */
export class Refusal extends Error {
  readonly text: ServerText;

  constructor(
    readonly code: string,
    text: string | ServerText,
    readonly data: unknown = null,
  ) {
    const texts = typeof text === 'string' ? { en: text, zh: text } : text;
    super(texts.en);
    this.text = texts;
  }
}

export const get = (path: string, handle: (call: Call) => unknown): Route => ({
  method: 'GET',
  path,
  signedIn: false,
  handle,
});

export const post = (path: string, handle: (call: Call) => unknown): Route => ({
  method: 'POST',
  path,
  signedIn: false,
  handle,
});

/** Route for signed-in users. Without a valid token, requests are refused with code 10002. */
export const forSignedIn = (
  method: 'GET' | 'POST',
  path: string,
  handle: (call: SignedInCall) => unknown,
): Route => ({
  method,
  path,
  signedIn: true,
  handle: (call) => handle(call as SignedInCall),
});

/** Wraps `data` in the format of all JSON responses. */
export const envelope = (code: string, msg: string, data: unknown) => ({
  code,
  msg,
  succ: code === '0',
  data,
});
