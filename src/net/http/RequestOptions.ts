import type { Reader } from '@/lib/read';
import type { RequestSession } from './ports';

export type Method = 'GET' | 'POST';

export interface SendOptions {
  /** Null and undefined values are left out. */
  readonly query?: Readonly<Record<string, string | number | boolean | null | undefined>>;
  /** Sent as JSON, or as an upload if it is a `FormData`. */
  readonly body?: object | undefined;
  readonly headers?: Readonly<Record<string, string>>;
  /** The candle service has a host of its own. */
  readonly host?: 'api' | 'kline';
  readonly signal?: AbortSignal | undefined;
  /** Session for which the request is sent. The current one by default. */
  readonly session?: RequestSession;
  /**
   * Whether the request changes something at the exchange. It then continues if the user signs out,
   * and on phones doesn't queue behind other requests.
   */
  readonly isChange?: boolean;
}

export interface RequestOptions<T> extends SendOptions {
  /**
   * Reads `data` of the response. If the response has no data, the reader is called with null, as
   * it may have a default. If it throws then, the result is null.
   */
  readonly read: Reader<T>;
}

/**
 * These requests end a session at the exchange. They must specify which one, otherwise they could
 * sign out the next user.
 */
type SessionEndingPath =
  | '/spot/api/user/login_out'
  | '/spot/api/user/deleteAccount'
  | '/spot/api/account-switch/device/unbind';

export type RequiredByPath<Path extends string> = Path extends SessionEndingPath
  ? { readonly session: RequestSession }
  : unknown;
