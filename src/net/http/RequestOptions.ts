import type { Reader } from '@/lib/read';
import type { RequestSession } from './ports';

export type Method = 'GET' | 'POST';

export interface SendOptions {
  /** Entries without a value are left out. */
  readonly query?: Readonly<Record<string, string | number | boolean | null | undefined>>;
  /** Sent as JSON; a FormData as an upload. */
  readonly body?: object | undefined;
  readonly headers?: Readonly<Record<string, string>>;
  /** The K-line service has a host of its own. */
  readonly host?: 'api' | 'kline';
  readonly signal?: AbortSignal | undefined;
  /** The session that the request is sent for; without it the one in force. */
  readonly session?: RequestSession;
  /** What came of a change counts, also for who has signed out meanwhile. On a phone it waits for no list. */
  readonly isChange?: boolean;
}

export interface RequestOptions<T> extends SendOptions {
  /** Says what the answer's "data" holds. It isn't asked when there is none. */
  readonly read: Reader<T>;
}

/** These end a session on the exchange: meant for one account, they must not reach the next. */
type SessionEndingPath =
  | '/spot/api/user/login_out'
  | '/spot/api/user/deleteAccount'
  | '/spot/api/account-switch/device/unbind';

export type RequiredByPath<Path extends string> = Path extends SessionEndingPath
  ? { readonly session: RequestSession }
  : unknown;
