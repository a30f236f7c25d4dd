import { stopwatch } from '@/lib/stopwatch';
import {
  get,
  isNetworkOrServerError,
  isSessionRefused,
  mayHaveReachedExchange,
  post,
  type RequestSession,
  responseIsSuccess,
} from '@/net/http';
import { detectUnsentRequest } from '@/net/networkMonitor';
import { currentSession, isCurrentSession } from '@/session';
import { LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';
import type { Action } from './Action';
import { type Attempt, markOutcomeSeen, storeOutcome } from './attempts';
import { noteDisplayedOutcome } from './displayedOutcomes';
import { type Outcome, outcomeOf } from './outcome';
import type { KeyReservation } from './pendingActions';
import { recoverOutcome } from './recoverOutcome';
import { addToSeries, combineOutcomes, hasUncertainPredecessor } from './requestSeries';
import { searchRecords, searchRecordsOnce } from './searchRecords';
import { showOutcomeElsewhere } from './showOutcomeElsewhere';

/**
 * Time that the exchange needs to write a record after its response. Shorter than `LATE_AFTER_MS`,
 * so that on a fast connection a refusal is shown before the message that the action is being
 * checked.
 */
const REFUSAL_SEARCH_MS = 2_000;
/** The same after a refusal with HTTP status 5xx. */
const SERVER_ERROR_SEARCH_MS = 10_000;

/**
 * If no connection is found within this time, the action is dropped. If the request fails sooner,
 * it counts as refused, and the user can try again immediately.
 */
const DROP_UNSENT_AFTER_MS = 10_000;

/**
 * Sends an action whose attempt is already stored, finds out its outcome and shows it. Returns null
 * if the user has signed out, or if another request for the same action reports the outcome.
 */
export async function sendAndResolve<T>(
  action: Action<T>,
  attempt: Attempt,
  session: RequestSession,
  {
    reservation,
    releaseAttempt,
  }: { readonly reservation: KeyReservation; readonly releaseAttempt: () => Promise<void> },
): Promise<Outcome<T> | null> {
  const { lookUp, onLate, onSearch, endsSession = false, mayRepeat = false } = action;
  const { needsResponse = false, showOutcome = () => {} } = action;
  addToSeries(attempt);
  const isStillSignedIn = () =>
    endsSession ? [null, attempt.uid].includes(currentSession().uid) : isCurrentSession(session);
  /** A guest who has signed in meanwhile is still waiting for the outcome. */
  const isSenderPresent = () => attempt.uid === null || isStillSignedIn();

  const finish = (ownOutcome: Outcome<T>): Outcome<T> | null => {
    const outcome = combineOutcomes(attempt, ownOutcome);
    const updated = storeOutcome(attempt, outcome ?? ownOutcome);
    if (!outcome) {
      markOutcomeSeen(updated);
      void releaseAttempt();
      return null;
    }
    if (isSenderPresent()) noteDisplayedOutcome(updated);
    // If the user is signed out while the message is displayed, it counts as unseen, and is shown
    // again after the next sign-in.
    const markSeen = () => isSenderPresent() && markOutcomeSeen(updated);
    const untilSeen = isSenderPresent()
      ? Promise.resolve(showOutcome(outcome)).finally(markSeen)
      : showOutcomeElsewhere(updated, lookUp, outcome);
    void untilSeen.finally(releaseAttempt);
    return isStillSignedIn() ? outcome : null;
  };
  /**
   * The user has signed out, and the records of other users say nothing about this action. It stays
   * open until the user signs in again.
   */
  const postponeUntilSignIn = () => {
    // Another tab may report the outcome, so remove this request from its series. `recoverOutcome`
    // adds it again if necessary.
    combineOutcomes(attempt, null);
    void releaseAttempt().then(() => {
      const { uid, ended } = currentSession();
      if (uid === attempt.uid) void recoverOutcome(attempt, ended);
    });
    return null;
  };

  const wasUnsent = detectUnsentRequest();
  const elapsed = stopwatch();
  const canSendAgain = mayRepeat && !needsResponse;
  let isRefused = false;
  // Keeps running while a refusal is checked in the records, which can take longer than the
  // response did.
  const timer = setTimeout(() => {
    if (canSendAgain) reservation.release();
    else reservation.setPhase('late');
    onLate?.(canSendAgain && !isRefused);
  }, LATE_AFTER_MS);
  try {
    const result = await sendRequest(action, session, attempt.id);
    if (responseIsSuccess(result)) {
      const { data, msg: message } = result;
      const deviationText = data === null ? undefined : action.deviationText?.(data);
      return finish({ kind: 'placed', data, message, ...(deviationText && { deviationText }) });
    }
    // It is unclear whether this action has ended the session, as the browser may have sent it
    // twice, or whether it arrived too late.
    if (endsSession && isSessionRefused(result)) return finish({ kind: 'unknown' });
    // A request that was never sent has no record, so don't search for one, unless an earlier
    // request for the same action may have succeeded.
    const isUnsent = (result.wasNeverSent || wasUnsent()) && !hasUncertainPredecessor(attempt);
    if (isUnsent && elapsed() >= DROP_UNSENT_AFTER_MS) return finish({ kind: 'dropped' });
    const { ended } = session;
    if (isUnsent || !mayHaveReachedExchange(result)) {
      isRefused = true;
      const { code, isInDoubt = false } = result;
      // The exchange can report an error although it has carried out the action; the record then
      // appears soon. A repeated request is also refused if an earlier one, whose response is
      // missing, has already done the same.
      const mayHaveSucceeded = isInDoubt || (isNetworkOrServerError(result) && code !== '503');
      const isCertainlyRefused = isUnsent || isSessionRefused(result);
      if (lookUp.find && !isCertainlyRefused && (mayHaveSucceeded || mayRepeat)) {
        if (!isSenderPresent()) return postponeUntilSignIn();
        const briefLookUp = {
          ...lookUp,
          searchTimeout: isInDoubt ? SERVER_ERROR_SEARCH_MS : REFUSAL_SEARCH_MS,
        };
        const found = await (mayHaveSucceeded
          ? searchRecords(attempt, briefLookUp, ended)
          : searchRecordsOnce(attempt, lookUp.find));
        // The user may have signed out during the search, and the records of other users say
        // nothing about this action.
        if (!isSenderPresent()) return postponeUntilSignIn();
        if (found || (mayHaveSucceeded && found === null)) return finish(outcomeOf(found));
      }
      return finish({ kind: 'refused', code, message: result.msg });
    }
    if (!isSenderPresent()) return postponeUntilSignIn();
    if (mayRepeat) reservation.release();
    else reservation.setPhase('searching');
    clearTimeout(timer);
    onSearch?.();
    const found = await searchRecords(attempt, lookUp, ended);
    return isSenderPresent() ? finish(outcomeOf(found)) : postponeUntilSignIn();
  } finally {
    clearTimeout(timer);
  }
}

const sendRequest = <T>(action: Action<T>, session: RequestSession, id: string) => {
  const { path, method, body, query, read } = action;
  const headers = { timestamp: id };
  const options = { read, session, headers, isChange: true, ...(query && { query }) };
  return method === 'GET'
    ? get(path, { ...options, query: { ...body } })
    : post(path, { ...options, body });
};
