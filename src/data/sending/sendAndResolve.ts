import { stopwatch } from '@/lib/stopwatch';
import {
  get,
  isNetworkOrServerError,
  mayHaveReachedExchange,
  post,
  type RequestSession,
  refusesSession,
  responseIsSuccess,
} from '@/net/http';
import { detectUnsentRequest } from '@/net/networkMonitor';
import { currentSession, isCurrentSession } from '@/session';
import { LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';
import type { Action } from './Action';
import { type Attempt, keepOutcome, markOutcomeSeen } from './attempts';
import { noteDisplayedOutcome } from './displayedOutcomes';
import { type Outcome, outcomeOf } from './outcome';
import type { ActionLane } from './pendingActions';
import { recoverOutcome } from './recoverOutcome';
import { combineOutcomes, hasUncertainPredecessor, noteRepeat } from './repeats';
import { searchRecords, searchRecordsOnce } from './search';
import { showOutcomeElsewhere } from './showOutcomeElsewhere';

/**
 * Time that the exchange needs to write a record after its response. Shorter than `LATE_AFTER_MS`,
 * so that on a fast connection a refusal is shown before the message that the action is being
 * checked.
 */
const RECORDED_MS = 2_000;
/** The same if the exchange or a gateway has reported a server error. */
const DOUBTED_MS = 10_000;

/**
 * If no connection is found within this time, the action is dropped. If the request fails sooner,
 * it counts as refused, and the user can try again immediately.
 */
const SOON_MS = 10_000;

/**
 * Sends an action whose attempt is already stored, finds out its outcome and shows it. Returns null
 * if the user has signed out, or if another request for the same action reports the outcome.
 */
export async function sendAndResolve<T>(
  action: Action<T>,
  attempt: Attempt,
  session: RequestSession,
  { lane, letGo }: { readonly lane: ActionLane; readonly letGo: () => Promise<void> },
): Promise<Outcome<T> | null> {
  const { find, onLate, onSearch, endsSession = false, mayRepeat = false } = action;
  const { needsAnswer = false, tell = () => {} } = action;
  noteRepeat(attempt);
  const isStillSignedIn = () =>
    endsSession ? [null, attempt.uid].includes(currentSession().uid) : isCurrentSession(session);
  /** A guest who has signed in meanwhile is still waiting for the outcome. */
  const isThere = () => attempt.uid === null || isStillSignedIn();

  const answer = (own: Outcome<T>): Outcome<T> | null => {
    const outcome = combineOutcomes(attempt, own);
    const answered = keepOutcome(attempt, outcome ?? own);
    if (!outcome) {
      markOutcomeSeen(answered);
      void letGo();
      return null;
    }
    if (isThere()) noteDisplayedOutcome(answered);
    // If the user is signed out while the message is displayed, it counts as unseen, and is shown
    // again after the next sign-in.
    const close = () => isThere() && markOutcomeSeen(answered);
    const told = isThere()
      ? Promise.resolve(tell(outcome)).finally(close)
      : showOutcomeElsewhere(answered, find, outcome);
    void told.finally(letGo);
    return isStillSignedIn() ? outcome : null;
  };
  /**
   * The user has signed out, and the records of other users say nothing about this action. It stays
   * open until the user signs in again.
   */
  const waitForOwner = () => {
    // Another tab may report the outcome, so remove this request from its series. `recoverOutcome`
    // adds it again if necessary.
    combineOutcomes(attempt, null);
    void letGo().then(() => {
      const { uid, ended } = currentSession();
      if (uid === attempt.uid) void recoverOutcome(attempt, ended);
    });
    return null;
  };

  const hasNeverLeft = detectUnsentRequest();
  const waited = stopwatch();
  const makesRoom = mayRepeat && !needsAnswer;
  let isRefused = false;
  // Keeps running while a refusal is checked in the records, which can take longer than the
  // response did.
  const timer = setTimeout(() => {
    if (makesRoom) lane.end();
    else lane.enter('late');
    onLate?.(makesRoom && !isRefused);
  }, LATE_AFTER_MS);
  try {
    const result = await request(action, session, attempt.id);
    if (responseIsSuccess(result)) {
      const { data, msg: message } = result;
      const instead = data === null ? undefined : action.instead?.(data);
      return answer({ kind: 'placed', data, message, ...(instead && { instead }) });
    }
    // It is unclear whether this action has ended the session, as the browser may have sent it
    // twice, or whether it arrived too late.
    if (endsSession && refusesSession(result)) return answer({ kind: 'unknown' });
    // A request that was never sent has no record, so don't search for one, unless an earlier
    // request for the same action may have succeeded.
    const neverLeft = (result.neverLeft || hasNeverLeft()) && !hasUncertainPredecessor(attempt);
    if (neverLeft && waited() >= SOON_MS) return answer({ kind: 'dropped' });
    const { ended } = session;
    if (neverLeft || !mayHaveReachedExchange(result)) {
      isRefused = true;
      const { code, isInDoubt = false } = result;
      // The exchange can report an error although it has carried out the action; the record then
      // appears soon. A repeated request is also refused if an earlier one, whose response is
      // missing, has already done the same.
      const mayBeDone = isInDoubt || (isNetworkOrServerError(result) && code !== '503');
      const hasChangedNothing = neverLeft || refusesSession(result);
      if (find.find && !hasChangedNothing && (mayBeDone || mayRepeat)) {
        if (!isThere()) return waitForOwner();
        const soon = { ...find, patience: isInDoubt ? DOUBTED_MS : RECORDED_MS };
        const seen = await (mayBeDone
          ? searchRecords(attempt, soon, ended)
          : searchRecordsOnce(attempt, find.find));
        // The user may have signed out during the search, and the records of other users say
        // nothing about this action.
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
    const seen = await searchRecords(attempt, find, ended);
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
