import type { Reader } from '@/lib/read';
import { type ApiResult, get, isLost, post, responseIsSuccess } from '@/net/http';
import { hasNetwork, networkStatus } from '@/net/networkMonitor';
import { currentSession, isCurrent } from '@/session';
import { beginAttempt, type FindRecord } from './searchRecords';
import { sinceTap, TOO_LATE } from './sinceTap';
import { beginTurn } from './turns';

/**
 * The one road for whatever moves money or takes an order back. Call it in the handler of the tap:
 *
 *   const outcome = await sendOnce({
 *     key: 'withdrawal',
 *     path: '/spot/api/…',
 *     body: { coin, amount },
 *     read: anything,
 *     find: async (since) => (await withdrawalsSince(since)).filter(isThisOne).map(({ id }) => id),
 *   });
 *   if (outcome?.kind === 'placed') clearForm();
 *
 * However often it is tapped, one request leaves: in its time or not at all, and never again.
 * `sendAndTell` of views/sending does the same and tells the user what came of it.
 */
export interface Action<T> {
  /** One action at a time goes by each key; `useIsSending(key)` tells its button. */
  readonly key: string;
  readonly path: string;
  /** Some old paths change things by GET: the body is then their query. */
  readonly method?: 'GET';
  readonly body: object;
  readonly read: Reader<T>;
  /** Asked after a lost answer only, again and again. Null where nothing could tell. */
  readonly find: FindRecord | null;
  /** Same for all actions that `find` can't tell apart; without it those with the same body. */
  readonly alike?: string;
  /** How long further taps are waited for, in milliseconds: the last one counts. */
  readonly pause?: number;
  /** False for what follows a refusal by itself: a quick one is no second tap. */
  readonly isTap?: boolean;
  /** Asked right before it leaves. Who answers false has told the user why. */
  readonly mayLeave?: () => Promise<boolean>;
  /** Called when the answer is lost, and looking for the record begins. */
  readonly onSearch?: () => void;
}

export type Outcome<T = unknown> =
  /** Data is null when it was found in the records. */
  | { readonly kind: 'placed'; readonly data: T | null }
  /** Nothing has happened; the message is for the user. */
  | { readonly kind: 'refused'; readonly code: string; readonly message: string }
  /** It may have been carried out, or may still be: only the records will tell. */
  | { readonly kind: 'unknown' }
  /** It couldn't leave in time, and never will. */
  | { readonly kind: 'dropped' };

/** Without a network a request fails right here, in no time. */
const AT_ONCE = 500;

let lastIdentity = 0;

/** Browsers repeat requests by themselves: by this the exchange tells a repeat from a new action. */
function newIdentity(): string {
  lastIdentity = Math.max(Date.now(), lastIdentity + 1);
  return String(lastIdentity);
}

const isOffline = () => !hasNetwork(networkStatus.getState() ?? '');

/**
 * No answer, one that can't be read, and trouble on the way: the exchange may have it. Its own 503
 * says that it is closed.
 */
const mayHaveArrived = (result: ApiResult<unknown>) =>
  isLost(result) && (result.code !== '503' || result.isGatewayPage === true);

/**
 * Null when there is nothing to tell: another tap counts, `mayLeave` said no, or the user has left
 * the account.
 */
export async function sendOnce<T>(action: Action<T>): Promise<Outcome<T> | null> {
  const { key, pause = 0, isTap = true, mayLeave } = action;
  const elapsed = sinceTap();
  const turn = beginTurn(key, isTap);
  if (!turn) return null;
  const session = currentSession();
  const isTooLate = () => elapsed() - pause >= TOO_LATE;
  try {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    if (!turn.isLatest() || !isCurrent(session)) return null;
    turn.enter('sending');
    if (isTooLate()) return { kind: 'dropped' };
    if (mayLeave && !(await mayLeave())) return null;
    if (!isCurrent(session)) return null;
    if (isTooLate()) return { kind: 'dropped' };
    const outcome = await send(action, () => turn.enter('searching'));
    return isCurrent(session) ? outcome : null;
  } finally {
    turn.end();
  }
}

async function send<T>(action: Action<T>, enterSearch: () => void): Promise<Outcome<T>> {
  const { path, method, body, read, find, alike = JSON.stringify(body), onSearch } = action;
  const { ended } = currentSession();
  const wasOffline = isOffline();
  const begun = Date.now();
  const attempt = beginAttempt(`${path} ${alike}`);
  const headers = { timestamp: newIdentity() };
  const result =
    method === 'GET'
      ? await get(path, { query: { ...body }, read, headers })
      : await post(path, { body, read, headers });
  if (responseIsSuccess(result)) return { kind: 'placed', data: result.data };

  const neverLeft = wasOffline && isOffline() && Date.now() - begun < AT_ONCE;
  if (neverLeft || !mayHaveArrived(result)) {
    attempt.forget();
    return { kind: 'refused', code: result.code, message: result.msg };
  }
  if (find && !ended?.aborted) {
    enterSearch();
    onSearch?.();
    if (await attempt.search(find, ended)) return { kind: 'placed', data: null };
  }
  return { kind: 'unknown' };
}
