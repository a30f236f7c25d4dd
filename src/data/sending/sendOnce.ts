import { withTimeout } from '@/lib/withTimeout';
import { responseIsSuccess } from '@/net/http';
import { detectBackgrounding } from '@/platform/appLifecycle';
import { log } from '@/platform/log';
import { currentSession, isCurrentSession, refreshSignedInUser } from '@/session';
import type { Action } from './Action';
import type { Attempt } from './attempts';
import {
  beginAttempt,
  forgetAttempt,
  storeUnsentTap,
  unreadAttempts,
  watchOtherTabs,
} from './attempts';
import { markDisplayedOutcomeSeen, noteWaitingUser } from './displayedOutcomes';
import type { Outcome } from './outcome';
import { claimAttempt } from './ownership';
import { isActionPending, reserveActionLane } from './pendingActions';
import { showPreviousOutcome } from './recoverOutcome';
import { sendAndResolve } from './sendAndResolve';
import { MAX_TAP_AGE_MS, SLOW_CHECK_LIMIT_MS, startTapStopwatch } from './startTapStopwatch';

let lastIdentity = 0;

/**
 * Returns a unique id for an action. Browsers can repeat a request automatically; the exchange
 * recognises the repetition by this id.
 */
function newIdentity(): string {
  lastIdentity = Math.max(Date.now(), lastIdentity + 1);
  return String(lastIdentity);
}

/**
 * Sends a request that changes something at the exchange. All such requests go through this
 * function; screens call it through `sendAndShowOutcome`. The readme of `views/sending` describes
 * each step and its time limit.
 *
 * Returns null if there is no outcome to show: a later tap has taken over, `checkBeforeSending` has
 * returned false, or the user has signed out and will see the outcome after the next sign-in.
 */
export async function sendOnce<T>(action: Action<T>): Promise<Outcome<T> | null> {
  const { key, awaits = [], pause = 0, isTap = true, checkBeforeSending, tell = () => {} } = action;
  const { mayRepeat = false, endsSession = false, hasSlowCheck = false } = action;
  const elapsed = startTapStopwatch();
  const session = currentSession();
  const { kind, wanted } = action.find;
  // Don't log `key` or `wanted`: they contain names and addresses.
  const stop = (reason: string) => {
    log.debug(`Action not sent: ${kind}, ${reason}`);
    return null;
  };
  const end = (outcome: Outcome<T>) => {
    stop(outcome.kind);
    void tell(outcome);
    return outcome;
  };
  const lane = reserveActionLane(key, isTap);
  if (lane === 'sameTap') return stop('second tap of a double tap');
  const inTheWay = lane === 'busy' ? [key] : awaits.filter(isActionPending);
  if (lane === 'busy' || inTheWay.length > 0) {
    inTheWay.forEach(noteWaitingUser);
    if (lane !== 'busy') lane.end();
    return end({ kind: 'busy' });
  }
  const { uid } = session;
  const keys = [key, ...awaits];
  for (const one of keys) markDisplayedOutcomeSeen(uid, one);
  const fields = { id: newIdentity(), uid, key, kind, wanted, mayRepeat, endsSession };
  const letGo = claimAttempt(fields.id);
  const absence = hasSlowCheck ? detectBackgrounding() : null;
  const isWithin = (patience: number) => elapsed() - pause < patience && !absence?.wasAway();
  const isInTime = () => isWithin(hasSlowCheck ? SLOW_CHECK_LIMIT_MS : MAX_TAP_AGE_MS);
  let attempt: Attempt | null = null;
  try {
    if (pause > 0 || checkBeforeSending) storeUnsentTap(fields);
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    if (!lane.isLatest()) return stop('replaced by a later tap');
    if (!isCurrentSession(session)) return stop('the user signed out during the pause');
    lane.enter('sending');
    // `hasSlowCheck` allows more time only for `checkBeforeSending`, which hasn't started yet.
    if (!isWithin(MAX_TAP_AGE_MS)) return end({ kind: 'dropped' });
    if (!mayRepeat) {
      const unread = await unreadAttempts(uid, keys);
      if (unread.length > 0) {
        // Free the key: the check of these attempts reserves it.
        lane.end();
        for (const one of unread) void showPreviousOutcome(one, session.ended);
        const isOnItsWay = unread.some(({ outcome }) => outcome === null);
        if (isOnItsWay) return end({ kind: 'busy' });
        stop('the user must first read the outcome of an earlier attempt');
        return { kind: 'busy' };
      }
    }
    if (!isCurrentSession(session)) return stop('the user signed out before the last check');
    const isOvertaken = watchOtherTabs(uid, key);
    // Do this before `checkBeforeSending`, which then notices if the user has left the page
    // meanwhile.
    const alive = endsSession
      ? await withTimeout(refreshSignedInUser(), ALIVE_MS).catch(() => null)
      : null;
    if (alive && !responseIsSuccess(alive)) {
      return end({ kind: 'refused', code: alive.code, message: alive.msg });
    }
    if (checkBeforeSending) {
      if (!(await checkBeforeSending())) return stop('`checkBeforeSending` returned false');
      if (!mayRepeat && (await isOvertaken())) return end({ kind: 'busy' });
    }
    if (!isCurrentSession(session)) return stop('the user signed out during the last check');
    if (!isInTime()) return end({ kind: 'dropped' });
    const leaving = await beginAttempt(fields);
    if (!isCurrentSession(session))
      return stop('the user signed out while the attempt was being stored');
    if (!isInTime()) return end({ kind: 'dropped' });
    attempt = leaving;
    return await sendAndResolve(action, attempt, session, { lane, letGo });
  } finally {
    absence?.end();
    lane.end();
    if (!attempt) {
      // A user who has signed out is notified after the next sign-in that nothing was sent.
      if (isCurrentSession(session)) forgetAttempt(fields);
      else storeUnsentTap(fields);
      void letGo();
    }
  }
}

/**
 * Time limit for checking the session. On a slow connection the action is sent without waiting for
 * the result.
 */
const ALIVE_MS = 1000;
