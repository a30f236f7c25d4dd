import type { Reader } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import {
  get,
  mayHaveArrived,
  post,
  type RequestSession,
  refusesSession,
  responseIsSuccess,
} from '@/net/http';
import { watchLeaving } from '@/net/networkMonitor';
import { watchAbsence } from '@/platform/appLifecycle';
import { currentSession, isCurrent, refreshSignedInUser } from '@/session';
import { HELD_MS } from '@/ui-kit/LoadingOverlay/showLoading';
import {
  type Attempt,
  beginAttempt,
  closeAttempt,
  forgetAttempt,
  keepOutcome,
  noteTap,
  unreadAttempts,
  watchOtherTabs,
} from './attempts';
import type { LookUp } from './lookUp';
import { type Outcome, outcomeOf } from './outcome';
import { keepAlive } from './ownership';
import { closeWhatIsRead, noteQuestion, noteReading } from './reading';
import { noteRepeat, tellForAll } from './repeats';
import { resume, tellWhoAsks } from './resume';
import { lookNow, search } from './search';
import { DECIDING_MS, sinceTap, TOO_LATE_MS } from './sinceTap';
import { tellLater } from './tellLater';
import { beginTurn, type Turn } from './turns';

/**
 * The one road for whatever changes something at the exchange. Screens take it by `sendAndTell` of
 * views/sending, which also asks for proof where it is needed, and tells the user what came of it:
 *
 *   const outcome = await sendAndTell({
 *     key: 'purchase',
 *     path: '/spot/api/…',
 *     body: { coin, amount },
 *     read: anything,
 *     find: findPurchase({ coin, amount }), // says how `lookUp` finds it again
 *   });
 *   if (outcome?.kind === 'placed') clearForm();
 *
 * However often it is tapped, one request leaves: in its time or not at all, and never again. A lost
 * answer is looked up, also after the app was closed or the user has signed out. Until its user has read
 * what came of it, nothing else leaves under the same key.
 */
export interface Action<T> {
  /**
   * One action at a time goes by each key; `useIsSending(key)` tells its button. It names the thing that
   * is changed, so that a lost request holds up no other.
   */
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
   * A second one could do no harm, as with closing a whole position by its id: the next tap sends it
   * while the answer is late, or is looked for.
   */
  readonly mayRepeat?: boolean;
  /** Of such a change: the answer is waited for all the same, as it tells what no record does. */
  readonly needsAnswer?: boolean;
  /** Asked right before it leaves. Who answers false has told the user why. */
  readonly mayLeave?: () => Promise<boolean>;
  /** What that asks decides about money: the answer is waited for, see `DECIDING_MS`. */
  readonly decides?: boolean;
  /**
   * For an exchange that says yes to what it has carried out in part: what has come of it, in words.
   * They wait for the user, too, if the app ends before he has read them.
   */
  readonly instead?: (data: T) => string | undefined;
  /** Called when the answer is late; with whether another one may leave: see `mayRepeat`. */
  readonly onLate?: (mayLeaveAgain: boolean) => void;
  /** Called when the answer is lost, and looking for the record begins. */
  readonly onSearch?: () => void;
  /** Says what came of it, and ends when the user has read that: until then it isn't over. */
  readonly tell?: (outcome: Outcome<T>) => unknown;
}

let lastIdentity = 0;

/** Browsers repeat requests by themselves: by this the exchange tells a repeat from a new action. */
function newIdentity(): string {
  lastIdentity = Math.max(Date.now(), lastIdentity + 1);
  return String(lastIdentity);
}

/**
 * Null when there is nothing to tell: another tap counts, `mayLeave` said no, or the user has left
 * the account, and hears of it there.
 */
export async function sendOnce<T>(action: Action<T>): Promise<Outcome<T> | null> {
  const { key, pause = 0, isTap = true, mayLeave, tell = () => {} } = action;
  const { mayRepeat = false, endsSession = false, decides = false } = action;
  const elapsed = sinceTap();
  const absence = decides ? watchAbsence() : null;
  const session = currentSession();
  const isInTime = () =>
    elapsed() - pause < (decides ? DECIDING_MS : TOO_LATE_MS) && !absence?.wasAway();
  const end = (outcome: Outcome<T>) => {
    void tell(outcome);
    return outcome;
  };
  const turn = beginTurn(key, isTap);
  if (turn === 'sameTap') return null;
  if (turn === 'busy') {
    noteQuestion(key);
    return end({ kind: 'busy' });
  }
  const { kind, wanted } = action.find;
  const { uid } = session;
  closeWhatIsRead(uid, key);
  const fields = { id: newIdentity(), uid, key, kind, wanted, mayRepeat, endsSession };
  const letGo = keepAlive(fields.id);
  let attempt: Attempt | null = null;
  try {
    if (pause > 0 || mayLeave) noteTap(fields);
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    if (!turn.isLatest() || !isCurrent(session)) return null;
    turn.enter('sending');
    if (!isInTime()) return end({ kind: 'dropped' });
    if (!mayRepeat) {
      const unread = await unreadAttempts(uid, key);
      if (unread.length > 0) {
        // What looks for them takes over the turn.
        turn.end();
        for (const one of unread) void tellWhoAsks(one, session.ended);
        const isOnItsWay = unread.some(({ outcome }) => outcome === null);
        return isOnItsWay ? end({ kind: 'busy' }) : { kind: 'busy' };
      }
    }
    if (mayLeave) {
      const isOvertaken = watchOtherTabs(uid, key);
      if (!(await mayLeave())) return null;
      if (!mayRepeat && (await isOvertaken())) return end({ kind: 'busy' });
    }
    if (!isCurrent(session)) return null;
    const isAlive = endsSession ? refreshSignedInUser() : null;
    const alive = isAlive && (await withinTime(isAlive, ALIVE_MS).catch(() => null));
    if (alive && !responseIsSuccess(alive)) {
      return end({ kind: 'refused', code: alive.code, message: alive.msg });
    }
    if (!isInTime()) return end({ kind: 'dropped' });
    const leaving = await beginAttempt(fields);
    if (!isCurrent(session)) return null;
    if (!isInTime()) return end({ kind: 'dropped' });
    attempt = leaving;
    const wasAlive = async () => responseIsSuccess((await isAlive) ?? { code: '' });
    return await send(action, attempt, session, { turn, letGo, wasAlive });
  } finally {
    absence?.end();
    turn.end();
    if (!attempt) {
      // Who has left the account hears there that nothing has left.
      if (isCurrent(session)) forgetAttempt(fields);
      else noteTap(fields);
      void letGo();
    }
  }
}

/** On a slow line it leaves before it is known whether the session still holds. */
const ALIVE_MS = 1000;

interface Sending {
  readonly turn: Turn;
  readonly letGo: () => Promise<void>;
  /** Of a change that ends its session: whether that held before. */
  readonly wasAlive: () => Promise<boolean>;
}

async function send<T>(
  action: Action<T>,
  attempt: Attempt,
  session: RequestSession,
  { turn, letGo, wasAlive }: Sending,
): Promise<Outcome<T> | null> {
  const { find, onLate, onSearch, endsSession = false, mayRepeat = false } = action;
  const { needsAnswer = false, tell = () => {} } = action;
  noteRepeat(attempt);
  const isThere = () =>
    endsSession ? [null, attempt.uid].includes(currentSession().uid) : isCurrent(session);

  const answer = (own: Outcome<T>): Outcome<T> | null => {
    const outcome = tellForAll(attempt, own);
    const answered = keepOutcome(attempt, outcome ?? own);
    if (!outcome) {
      closeAttempt(answered);
      void letGo();
      return null;
    }
    if (isThere()) noteReading(answered);
    // What goes with the account hasn't been read: its owner hears of it when he is back.
    const close = () => (isThere() || attempt.uid === null) && closeAttempt(answered);
    const told = isThere()
      ? Promise.resolve(tell(outcome)).finally(close)
      : tellLater(answered, find, outcome);
    void told.finally(letGo);
    return isThere() ? outcome : null;
  };
  /** Nobody can look for him now: the attempt stays open until he is back. */
  const leave = () => {
    void letGo().then(() => {
      const { uid, ended } = currentSession();
      if (uid === attempt.uid) void resume(attempt, ended);
    });
    return null;
  };

  const hasNeverLeft = watchLeaving();
  const mayLeaveAgain = mayRepeat && !needsAnswer;
  const timer = setTimeout(() => {
    if (mayLeaveAgain) turn.end();
    onLate?.(mayLeaveAgain);
  }, HELD_MS);
  const result = await request(action, session, attempt.id).finally(() => clearTimeout(timer));
  const isDone =
    responseIsSuccess(result) || (endsSession && refusesSession(result) && (await wasAlive()));
  if (isDone) {
    const { data, msg: message } = result;
    const instead = data === null ? undefined : action.instead?.(data);
    return answer({ kind: 'placed', data, message, ...(instead && { instead }) });
  }
  const neverLeft = hasNeverLeft();
  if (neverLeft || !mayHaveArrived(result)) {
    // What a lost one has done before can't be done again.
    if (mayRepeat && find.find && !neverLeft) {
      const seen = isCurrent(session) && (await lookNow(attempt, find.find));
      if (!isCurrent(session)) return leave();
      if (seen) return answer(outcomeOf(seen));
    }
    return answer({ kind: 'refused', code: result.code, message: result.msg });
  }
  if (!isCurrent(session)) return leave();
  if (mayRepeat) turn.end();
  else turn.enter('searching');
  onSearch?.();
  const seen = await search(attempt, find, endsSession ? undefined : session.ended);
  // Another user's records say nothing about him.
  return isThere() ? answer(outcomeOf(seen)) : leave();
}

const request = <T>(action: Action<T>, session: RequestSession, id: string) => {
  const { path, method, body, query, read } = action;
  const headers = { timestamp: id };
  const options = { read, session, headers, outlivesSession: true, ...(query && { query }) };
  return method === 'GET'
    ? get(path, { ...options, query: { ...body } })
    : post(path, { ...options, body });
};
