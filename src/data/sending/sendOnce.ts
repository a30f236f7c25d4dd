import { withTimeout } from '@/lib/withTimeout';
import { responseIsSuccess } from '@/net/http';
import { detectBackgrounding } from '@/platform/appLifecycle';
import { log } from '@/platform/log';
import { currentSession, isCurrentSession, refreshSignedInUser } from '@/session';
import type { Action } from './Action';
import { claimAttempt } from './attemptLocks';
import type { Attempt } from './attempts';
import {
  beginAttempt,
  findUnseenAttempts,
  forgetAttempt,
  storeUnsentTap,
  watchOtherTabs,
} from './attempts';
import { markDisplayedOutcomeSeen, markUserWaiting } from './displayedOutcomes';
import type { Outcome } from './outcome';
import { isActionPending, reserveActionKey } from './pendingActions';
import { showPreviousOutcome } from './recoverOutcome';
import { sendAndResolve } from './sendAndResolve';
import { MAX_TAP_AGE_MS, SLOW_CHECK_LIMIT_MS, startTapStopwatch } from './startTapStopwatch';

let lastId = 0;

/**
 * Returns a unique ID for an action. Browsers can repeat a request automatically; the exchange
 * recognises the repetition by this ID.
 */
function createAttemptId(): string {
  lastId = Math.max(Date.now(), lastId + 1);
  return String(lastId);
}

/**
 * Sends a request that changes something at the exchange. All such requests go through this
 * function; screens call it through `sendAndShowOutcome`. The readme of `views/sending` describes
 * each step and its time limit.
 *
 * Returns null if there is no outcome to show: the tap was the second half of a double tap, a later
 * tap has taken over or reports the outcome, `checkBeforeSending` has returned false, or the user
 * has signed out and will see the outcome after the next sign-in.
 */
export async function sendOnce<T>(action: Action<T>): Promise<Outcome<T> | null> {
  const {
    key,
    awaits = [],
    pause = 0,
    isTap = true,
    checkBeforeSending,
    showOutcome = () => {},
  } = action;
  const { mayRepeat = false, endsSession = false, hasSlowCheck = false } = action;
  const elapsed = startTapStopwatch();
  const session = currentSession();
  const { kind, wanted } = action.lookUp;
  // Don't log `key` or `wanted`: they contain names and addresses.
  const stop = (reason: string) => {
    log.debug(`Action not sent: ${kind}, ${reason}`);
    return null;
  };
  const finish = (outcome: Outcome<T>) => {
    stop(outcome.kind);
    void showOutcome(outcome);
    return outcome;
  };
  const reservation = reserveActionKey(key, { isTap });
  if (reservation === 'doubleTap') return stop('second tap of a double tap');
  const blockingKeys = reservation === 'busy' ? [key] : awaits.filter(isActionPending);
  if (reservation === 'busy' || blockingKeys.length > 0) {
    blockingKeys.forEach(markUserWaiting);
    if (reservation !== 'busy') reservation.release();
    return finish({ kind: 'busy' });
  }
  const { uid } = session;
  const keys = [key, ...awaits];
  for (const keyToClear of keys) markDisplayedOutcomeSeen(uid, keyToClear);
  const fields = { id: createAttemptId(), uid, key, kind, wanted, mayRepeat, endsSession };
  const releaseAttempt = claimAttempt(fields.id);
  const backgrounding = hasSlowCheck ? detectBackgrounding() : null;
  const isWithin = (limit: number) => elapsed() - pause < limit && !backgrounding?.wasAway();
  const isInTime = () => isWithin(hasSlowCheck ? SLOW_CHECK_LIMIT_MS : MAX_TAP_AGE_MS);
  let attempt: Attempt | null = null;
  try {
    if (pause > 0 || checkBeforeSending) storeUnsentTap(fields);
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    if (!reservation.isLatest()) return stop('replaced by a later tap');
    if (!isCurrentSession(session)) return stop('the user signed out during the pause');
    reservation.setPhase('sending');
    // `hasSlowCheck` allows more time only for `checkBeforeSending`, which hasn't started yet.
    if (!isWithin(MAX_TAP_AGE_MS)) return finish({ kind: 'dropped' });
    if (!mayRepeat) {
      const unseen = await findUnseenAttempts(uid, keys);
      if (unseen.length > 0) {
        // Free the key: the check of these attempts reserves it.
        reservation.release();
        for (const previous of unseen) void showPreviousOutcome(previous, session.ended);
        const isAnyPending = unseen.some(({ outcome }) => outcome === null);
        if (isAnyPending) return finish({ kind: 'busy' });
        stop('the user must first read the outcome of an earlier attempt');
        return { kind: 'busy' };
      }
    }
    if (!isCurrentSession(session)) return stop('the user signed out before the last check');
    const wasSentByOtherTab = watchOtherTabs(uid, key);
    // Do this before `checkBeforeSending`, which then notices if the user has left the page
    // meanwhile.
    const sessionCheck = endsSession
      ? await withTimeout(refreshSignedInUser(), SESSION_CHECK_TIMEOUT_MS).catch(() => null)
      : null;
    if (sessionCheck && !responseIsSuccess(sessionCheck)) {
      return finish({ kind: 'refused', code: sessionCheck.code, message: sessionCheck.msg });
    }
    if (checkBeforeSending) {
      if (!(await checkBeforeSending())) return stop('`checkBeforeSending` returned false');
      if (!mayRepeat && (await wasSentByOtherTab())) return finish({ kind: 'busy' });
    }
    if (!isCurrentSession(session)) return stop('the user signed out during the last check');
    if (!isInTime()) return finish({ kind: 'dropped' });
    const storedAttempt = await beginAttempt(fields);
    if (!isCurrentSession(session))
      return stop('the user signed out while the attempt was being stored');
    if (!isInTime()) return finish({ kind: 'dropped' });
    attempt = storedAttempt;
    return await sendAndResolve(action, attempt, session, { reservation, releaseAttempt });
  } finally {
    backgrounding?.end();
    reservation.release();
    if (!attempt) {
      // A user who has signed out is notified after the next sign-in that nothing was sent.
      if (isCurrentSession(session)) forgetAttempt(fields);
      else storeUnsentTap(fields);
      void releaseAttempt();
    }
  }
}

/**
 * Time limit for checking the session. On a slow connection the action is sent without waiting for
 * the result.
 */
const SESSION_CHECK_TIMEOUT_MS = 1000;
