import { withTimeout } from '@/lib/withTimeout';
import { MAX_ARRIVAL_DELAY_MS, serverNowMs } from '@/net/http';
import { watchForeground } from '@/platform/appLifecycle';
import { currentSession, isSignedIn, onSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { dismissToastsOfOthers } from '@/ui-kit/Toast/dismissToastsOfOthers';
import { showCheckingToast } from '@/ui-kit/Toast/showToast';
import { isHandledByThisTab, takeOverAttempt } from './attemptLocks';
import {
  type Attempt,
  canSeeOutcome,
  findAttemptsToShow,
  forgetOldAttempts,
  hideOutcomesFromGuests,
  isOutcomeUnseen,
  markOutcomeSeen,
  storedOutcomeOf,
  storeOutcome,
} from './attempts';
import { type LookUp, restoreLookUp } from './defineLookUp';
import { isUserWaiting, markUserWaiting } from './displayedOutcomes';
import { type Outcome, outcomeOf } from './outcome';
import { reserveActionKey } from './pendingActions';
import { addToSeries, combineOutcomes } from './requestSeries';
import { searchRecords, searchRecordsOnce } from './searchRecords';
import { showOutcomeElsewhere } from './showOutcomeElsewhere';

/**
 * Starts to show users the outcomes that they haven't seen yet: now, after each sign-in, and
 * whenever the app comes to the foreground.
 */
export function startOutcomeRecovery() {
  forgetOldAttempts();
  if (!isSignedIn(currentSession())) void recoverAll(null);
  // If a tab was closed, the next tab that comes to the foreground shows the outcome of its
  // actions.
  onSignedIn(({ uid, ended }) => {
    dismissToastsOfOthers(uid);
    hideOutcomesFromGuests(uid);
    const stop = watchForeground((isInFront) => {
      if (isInFront) void recoverAll(uid, ended);
    });
    return () => {
      stop();
      // Responses that have arrived since the sign-in may have reopened attempts.
      hideOutcomesFromGuests(uid);
    };
  });
}

async function recoverAll(uid: string | null, ended?: AbortSignal): Promise<void> {
  for (const attempt of await findAttemptsToShow(uid)) void recoverOutcome(attempt, ended);
}

/**
 * Finds out and shows the outcome of an action that was pending when the app was closed or the user
 * signed out. Meanwhile the same action can't be sent again, unless it may be repeated. Once the
 * session has `ended`, the search stops, as the records are those of another user.
 */
export async function recoverOutcome(
  attempt: Attempt,
  ended: AbortSignal | undefined,
): Promise<void> {
  if (isHandledByThisTab(attempt.id)) return;
  addToSeries(attempt);
  await takeOverAttempt(attempt.id, () => findAndShowOutcome(attempt, ended));
  // If another tab handles this request, remove it from its series in this tab.
  combineOutcomes(attempt, null);
}

/**
 * Returns whether the tab that sent the request should know the outcome by now. If it doesn't, it
 * is suspended in the background.
 */
const isOverdue = ({ at }: Attempt) => serverNowMs() - at > 1.5 * MAX_ARRIVAL_DELAY_MS;

/**
 * Called when the user repeats an action without having seen the outcome of the last one. Shows
 * that outcome as soon as it is known.
 */
export function showPreviousOutcome(
  attempt: Attempt,
  ended: AbortSignal | undefined,
): Promise<void> {
  markUserWaiting(attempt.key);
  // Shown in this tab, even if another one handles the attempt.
  const shouldShowHere = attempt.outcome !== null || isOverdue(attempt);
  return shouldShowHere ? findAndShowOutcome(attempt, ended) : recoverOutcome(attempt, ended);
}

async function findAndShowOutcome(attempt: Attempt, ended: AbortSignal | undefined): Promise<void> {
  const reservation = attempt.mayRepeat
    ? 'notNeeded'
    : reserveActionKey(attempt.key, { isTap: false });
  if (typeof reservation !== 'string') reservation.setPhase('resumed');
  const found = await findOutcome(attempt, ended).finally(
    () => typeof reservation !== 'string' && reservation.release(),
  );
  // Another tab may have shown it in the meantime.
  const shouldShow = found && (await isOutcomeUnseen(attempt));
  const outcome = combineOutcomes(attempt, shouldShow ? found.outcome : null);
  if (!shouldShow) return;
  const updated = storeOutcome(attempt, outcome ?? found.outcome);
  if (outcome) await showOutcomeElsewhere(updated, found.lookUp, outcome);
  else markOutcomeSeen(updated);
}

/**
 * Returns null if there is nothing to show, or if the user has signed out again. The outcome is
 * then shown after the next sign-in.
 */
async function findOutcome(
  { id, uid }: Attempt,
  ended: AbortSignal | undefined,
): Promise<{ readonly lookUp: LookUp; readonly outcome: Outcome } | null> {
  // Read again, as another tab may have shown the outcome in the meantime.
  const attempt = (await findAttemptsToShow(uid)).find((candidate) => candidate.id === id);
  if (!attempt) return null;
  const lookUp = await restoreLookUp(attempt.kind, attempt.wanted);
  if (!lookUp) {
    markOutcomeSeen(attempt);
    return null;
  }
  const storedOutcome = storedOutcomeOf(attempt);
  if (storedOutcome)
    return { lookUp, outcome: await checkFinalOutcome(attempt, lookUp, storedOutcome, ended) };
  // If the clock was set back meanwhile, the age is negative. The search must not take longer
  // because of that.
  const age = Math.max(0, serverNowMs() - attempt.at);
  const searchTimeout = attempt.hasLeft ? Math.max(0, lookUp.searchTimeout - age) : 0;
  let endSearch = () => {};
  const result = await searchRecords(attempt, { ...lookUp, searchTimeout }, ended, () => {
    // The user has just tapped again, and already sees that this action is still being checked.
    if (attempt.outcome === null && isUserWaiting(attempt)) return;
    endSearch = showCheckingToast(
      l10nTranslate('sending_stillSearching', { title: lookUp.title() }),
    );
  });
  endSearch();
  if (ended?.aborted && !canSeeOutcome(attempt, null)) return null;
  const isDropped = !attempt.hasLeft && !result;
  return { lookUp, outcome: isDropped ? { kind: 'dropped' } : outcomeOf(result) };
}

/**
 * Time limits for checking the records. Short if the user has tapped again, as they see nothing
 * until then. Long after a restart, when nobody is waiting and the connection may be slow.
 */
const [AFTER_TAP_TIMEOUT_MS, AFTER_RESTART_TIMEOUT_MS] = [1_500, 10_000];

/**
 * Checks how an accepted action has ended, if the app was closed before the user could see it. See
 * `canOutcomeChange`.
 */
async function checkFinalOutcome(
  attempt: Attempt,
  { find, canOutcomeChange }: LookUp,
  storedOutcome: Outcome,
  ended: AbortSignal | undefined,
): Promise<Outcome> {
  if (!find || !canOutcomeChange || storedOutcome.kind !== 'placed' || storedOutcome.deviationText)
    return storedOutcome;
  const timeout = isUserWaiting(attempt) ? AFTER_TAP_TIMEOUT_MS : AFTER_RESTART_TIMEOUT_MS;
  const result = await withTimeout(searchRecordsOnce(attempt, find), timeout).catch(() => null);
  const hasEndedOtherwise =
    result !== null && typeof result === 'object' && 'deviationText' in result;
  return hasEndedOtherwise && !ended?.aborted ? outcomeOf(result) : storedOutcome;
}
