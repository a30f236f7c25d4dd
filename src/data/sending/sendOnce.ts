import type { Reader } from '@/lib/read';
import {
  type ApiResult,
  get,
  isLost,
  post,
  type RequestSession,
  refusesSession,
  responseIsSuccess,
} from '@/net/http';
import { hasNetwork, networkStatus } from '@/net/networkMonitor';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';
import { beginAttempt, closeAttempt, forgetAttempt, search } from './attempts';
import type { LookUp, Seen } from './lookUp';
import { keepAlive } from './ownership';
import { sinceTap, TOO_LATE_MS } from './sinceTap';
import { tellLater } from './tellLater';
import { beginTurn } from './turns';

/**
 * The one road for whatever changes something at the exchange. Call it in the handler of the tap:
 *
 *   const outcome = await sendOnce({
 *     key: 'purchase',
 *     path: '/spot/api/…',
 *     body: { coin, amount },
 *     read: anything,
 *     find: findPurchase({ coin, amount }), // says how `lookUp` finds it again
 *   });
 *   if (outcome?.kind === 'placed') clearForm();
 *
 * However often it is tapped, one request leaves: in its time or not at all, and never again. A lost
 * answer is looked up, also after the app was closed or the user has signed out.
 * `sendAndTell` of views/sending does the same, asks for proof where it is needed, and tells the user
 * what came of it.
 */
export interface Action<T> {
  /** One action at a time goes by each key; `useIsSending(key)` tells its button. */
  readonly key: string;
  readonly path: string;
  /** Some old paths change things by GET: the body is then their query. */
  readonly method?: 'GET';
  readonly body: object;
  /** A few paths take part of it in their address. */
  readonly query?: Readonly<Record<string, string>>;
  readonly read: Reader<T>;
  /** What tells it apart from others, and finds it again. */
  readonly find: LookUp;
  /** How long further taps are waited for, in milliseconds: the last one counts. */
  readonly pause?: number;
  /** False for what follows a refusal by itself: a quick one is no second tap. */
  readonly isTap?: boolean;
  /**
   * Deleting the account, a new password: that the session is refused then says that it is done. It is
   * looked at before, as one that had ended already would say the same.
   */
  readonly endsSession?: boolean;
  /**
   * A second one could do no harm, as with closing a whole position by its id: while a lost answer is
   * looked for, it may be sent again at once.
   */
  readonly mayRepeat?: boolean;
  /** Asked right before it leaves. Who answers false has told the user why. */
  readonly mayLeave?: () => Promise<boolean>;
  /** Called when the answer is lost, and looking for the record begins. */
  readonly onSearch?: () => void;
}

export type Refusal = { readonly kind: 'refused'; readonly code: string; readonly message: string };

export type Outcome<T = unknown> =
  /** Found in the records it has no data, but their ids; `instead` says what came of it otherwise. */
  | {
      readonly kind: 'placed';
      readonly data: T | null;
      /** What the exchange says besides. */
      readonly message?: string;
      readonly found?: readonly string[];
      readonly instead?: string;
    }
  /** Nothing has happened; the message is for the user. */
  | Refusal
  /** It may have been carried out, or may still be: only the records will tell. */
  | { readonly kind: 'unknown' }
  /** It couldn't leave in time, and never will. */
  | { readonly kind: 'dropped' }
  /** Another one is still on its way under this key: nothing was sent. */
  | { readonly kind: 'busy' };

/** What the records say after a lost answer. */
export function outcomeOf(seen: Seen): Outcome<never> {
  if (seen === false) return { kind: 'unknown' };
  if (seen === true) return { kind: 'placed', data: null };
  return 'instead' in seen
    ? { kind: 'placed', data: null, instead: seen.instead }
    : { kind: 'placed', data: null, found: seen };
}

/** Without a network a request fails right here, in no time. */
const AT_ONCE_MS = 500;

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
 * the account, and hears of it there.
 */
export async function sendOnce<T>(action: Action<T>): Promise<Outcome<T> | null> {
  const { key, pause = 0, isTap = true, mayLeave } = action;
  const elapsed = sinceTap();
  const turn = beginTurn(key, isTap);
  if (turn === 'sameTap') return null;
  if (turn === 'busy') return { kind: 'busy' };
  const session = currentSession();
  const isTooLate = () => elapsed() - pause >= TOO_LATE_MS;
  try {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    if (!turn.isLatest() || !isCurrent(session)) return null;
    turn.enter('sending');
    if (isTooLate()) return { kind: 'dropped' };
    if (mayLeave && !(await mayLeave())) return null;
    if (!isCurrent(session)) return null;
    if (action.endsSession) {
      const { code, msg } = await refreshSignedInUser();
      if (!responseIsSuccess({ code })) return { kind: 'refused', code, message: msg };
    }
    if (isTooLate()) return { kind: 'dropped' };
    return await send(action, session, () => turn.enter('searching'));
  } finally {
    turn.end();
  }
}

async function send<T>(
  action: Action<T>,
  session: RequestSession,
  enterSearch: () => void,
): Promise<Outcome<T> | null> {
  const { key, find, onSearch, endsSession = false } = action;
  const wasOffline = isOffline();
  const begun = Date.now();
  const identity = newIdentity();
  const { kind, wanted } = find;
  const attempt = beginAttempt({ id: identity, uid: session.uid, key, kind, wanted });
  const letGo = keepAlive(attempt.id);
  /** Who has gone on to another account hears of it there, and the screen that sent it does not. */
  const answer = (outcome: Outcome<T>): Outcome<T> | null => {
    if (outcome.kind === 'refused') forgetAttempt(attempt);
    else closeAttempt(attempt);
    if (isCurrent(session) || endsSession) return outcome;
    void tellLater(find, outcome);
    return null;
  };
  try {
    const result = await request(action, session, identity);
    const isDone = responseIsSuccess(result) || (endsSession && refusesSession(result));
    if (isDone) return answer({ kind: 'placed', data: result.data, message: result.msg });
    const neverLeft = wasOffline && isOffline() && Date.now() - begun < AT_ONCE_MS;
    if (neverLeft || !mayHaveArrived(result)) {
      return answer({ kind: 'refused', code: result.code, message: result.msg });
    }
    // Without the session nobody can look: the attempt stays open for the next sign-in.
    if (!isCurrent(session)) return null;
    enterSearch();
    onSearch?.();
    const seen = await search(attempt, find, endsSession ? undefined : session.ended);
    if (!seen && !isCurrent(session)) return null;
    return answer(outcomeOf(seen));
  } finally {
    letGo();
  }
}

const request = <T>(action: Action<T>, session: RequestSession, id: string) => {
  const { path, method, body, query, read } = action;
  const headers = { timestamp: id };
  const options = { read, session, headers, outlivesSession: true, ...(query && { query }) };
  return method === 'GET'
    ? get(path, { ...options, query: { ...body } })
    : post(path, { ...options, body });
};
