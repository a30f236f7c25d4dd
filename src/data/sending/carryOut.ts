import { stopwatch } from '@/lib/stopwatch';
import {
  get,
  isLost,
  mayHaveArrived,
  post,
  type RequestSession,
  refusesSession,
  responseIsSuccess,
} from '@/net/http';
import { watchLeaving } from '@/net/networkMonitor';
import { currentSession, isCurrent } from '@/session';
import { HELD_MS } from '@/ui-kit/LoadingOverlay/holds';
import type { Action } from './Action';
import { type Attempt, closeAttempt, keepOutcome } from './attempts';
import type { Lane } from './lanes';
import { type Outcome, outcomeOf } from './outcome';
import { noteReading } from './reading';
import { followsDoubtful, noteRepeat, tellForAll } from './repeats';
import { resume } from './resume';
import { lookNow, search } from './search';
import { tellElsewhere } from './tellElsewhere';

/**
 * An exchange writes a record a moment after its answer. On a quick line who is refused hears of it before
 * he is told to wait.
 */
const RECORDED_MS = 2_000;
/** One in trouble, or a gateway before it, may be later with that. */
const DOUBTED_MS = 10_000;

/** Who has waited that long for a connection hears that nothing was sent; who hasn't can try again at once. */
const SOON_MS = 10_000;

/** Sends a change that is on the disk, and says what has come of it, however that comes about. */
export async function carryOut<T>(
  action: Action<T>,
  attempt: Attempt,
  session: RequestSession,
  { lane, letGo }: { readonly lane: Lane; readonly letGo: () => Promise<void> },
): Promise<Outcome<T> | null> {
  const { find, onLate, onSearch, endsSession = false, mayRepeat = false } = action;
  const { needsAnswer = false, tell = () => {} } = action;
  noteRepeat(attempt);
  const isStillSignedIn = () =>
    endsSession ? [null, attempt.uid].includes(currentSession().uid) : isCurrent(session);
  /** Who was a guest then, and has signed in meanwhile, still waits for it. */
  const isThere = () => attempt.uid === null || isStillSignedIn();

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
    const close = () => isThere() && closeAttempt(answered);
    const told = isThere()
      ? Promise.resolve(tell(outcome)).finally(close)
      : tellElsewhere(answered, find, outcome);
    void told.finally(letGo);
    return isStillSignedIn() ? outcome : null;
  };
  /** Its user has signed out: nobody else's records tell of it, and it stays open until he is back. */
  const waitForOwner = () => {
    // Another tab may tell him. Else `resume` counts it again.
    tellForAll(attempt, null);
    void letGo().then(() => {
      const { uid, ended } = currentSession();
      if (uid === attempt.uid) void resume(attempt, ended);
    });
    return null;
  };

  const hasNeverLeft = watchLeaving();
  const waited = stopwatch();
  const makesRoom = mayRepeat && !needsAnswer;
  let isRefused = false;
  // It runs on while a refusal is checked, which can take longer than that took to come.
  const timer = setTimeout(() => {
    if (makesRoom) lane.end();
    else lane.enter('late');
    onLate?.(makesRoom && !isRefused);
  }, HELD_MS);
  try {
    const result = await request(action, session, attempt.id);
    if (responseIsSuccess(result)) {
      const { data, msg: message } = result;
      const instead = data === null ? undefined : action.instead?.(data);
      return answer({ kind: 'placed', data, message, ...(instead && { instead }) });
    }
    // It may have ended the session itself, by a request that was repeated, or have come too late.
    if (endsSession && refusesSession(result)) return answer({ kind: 'unknown' });
    // A minute's search would find nothing, unless an earlier one may have done the same.
    const neverLeft = (result.neverLeft || hasNeverLeft()) && !followsDoubtful(attempt);
    if (neverLeft && waited() >= SOON_MS) return answer({ kind: 'dropped' });
    const { ended } = session;
    if (neverLeft || !mayHaveArrived(result)) {
      isRefused = true;
      const { code, isInDoubt = false } = result;
      // An error of the exchange can hide a yes: that is soon in the records. A repeat is also refused where
      // an earlier request, whose answer was lost, has done the same.
      const mayBeDone = isInDoubt || (isLost(result) && code !== '503');
      const hasChangedNothing = neverLeft || refusesSession(result);
      if (find.find && !hasChangedNothing && (mayBeDone || mayRepeat)) {
        if (!isThere()) return waitForOwner();
        const soon = { ...find, patience: isInDoubt ? DOUBTED_MS : RECORDED_MS };
        const seen = await (mayBeDone ? search(attempt, soon, ended) : lookNow(attempt, find.find));
        // Another user's records say nothing about him.
        if (!isThere()) return waitForOwner();
        if (seen || (mayBeDone && seen === null)) return answer(outcomeOf(seen));
      }
      return answer({ kind: 'refused', code, message: result.msg });
    }
    if (!isThere()) return waitForOwner();
    if (mayRepeat) lane.end();
    else lane.enter('searching');
    clearTimeout(timer);
    onSearch?.();
    const seen = await search(attempt, find, ended);
    return isThere() ? answer(outcomeOf(seen)) : waitForOwner();
  } finally {
    clearTimeout(timer);
  }
}

const request = <T>(action: Action<T>, session: RequestSession, id: string) => {
  const { path, method, body, query, read } = action;
  const headers = { timestamp: id };
  const options = { read, session, headers, isChange: true, ...(query && { query }) };
  return method === 'GET'
    ? get(path, { ...options, query: { ...body } })
    : post(path, { ...options, body });
};
