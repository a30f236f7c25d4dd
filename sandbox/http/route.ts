import type { Account } from '../accounts';
import type { Exchange } from '../Exchange';
import type { ServerText } from './inLanguage';

/** One request to the exchange, already read and its sender recognised. */
export interface Call {
  exchange: Exchange;
  /** The account whose token the request carries; null for a guest. */
  account: Account | null;
  body: Record<string, unknown>;
  query: Record<string, string>;
  /** The parts of the path that the route names with a colon. */
  params: Record<string, string>;
  headers: Record<string, string | string[] | undefined>;
}

/** Every phone and browser has a number of its own, which it tells nobody else; "" from who has none. */
export const deviceOf = (headers: Call['headers']) => String(headers['persistent-uuid'] ?? '');

export interface SignedInCall extends Call {
  account: Account;
}

export interface Route {
  method: 'GET' | 'POST';
  path: string;
  signedIn: boolean;
  /** What it returns becomes the "data" of the answer, unless it is a `Content` or `Streamed`. */
  handle(call: Call): unknown;
}

/** An answer without an envelope: an image, a page. */
export class Content {
  constructor(
    readonly type: string,
    readonly body: string | Uint8Array,
    /** Nothing on the way may keep it. */
    readonly isPrivate = false,
  ) {}
}

/** An answer that leaves while it is made, without an envelope. */
export class Streamed {
  constructor(
    readonly type: string,
    /** Asked again when a browser repeats its request. */
    readonly begin: () => AsyncIterable<Uint8Array>,
  ) {}
}

/** Leads a browser to another address. */
export class Redirect {
  constructor(readonly address: string) {}
}

/** Answered as an envelope with this code and message, the way the exchange says no. */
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

/** Without a valid token the answer is code 10002, as from the exchange. */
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

/** Every answer of the exchange has this shape. */
export const envelope = (code: string, msg: string, data: unknown) => ({
  code,
  msg,
  succ: code === '0',
  data,
});
