import { withTimeout } from '@/lib/withTimeout';
import { MAX_ARRIVAL_DELAY_MS, serverNowMs } from '@/net/http';
import { watchForeground } from '@/platform/appLifecycle';
import { currentSession, isSignedIn, onSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { dismissToastsOfOthers } from '@/ui-kit/Toast/dismissToastsOfOthers';
import { showCheckingToast } from '@/ui-kit/Toast/showToast';
import {
  type Attempt,
  canSeeOutcome,
  findAttemptsToShow,
  forgetOldAttempts,
  hideFromGuests,
  isUnread,
  keepOutcome,
  keptOutcome,
  markOutcomeSeen,
} from './attempts';
import { type LookUp, restoreLookUp } from './defineLookUp';
import { isUserWaiting, noteWaitingUser } from './displayedOutcomes';
import { type Outcome, outcomeOf } from './outcome';
import { isLookedAfterHere, takeOver } from './ownership';
import { reserveActionLane } from './pendingActions';
import { combineOutcomes, noteRepeat } from './repeats';
import { searchRecords, searchRecordsOnce } from './search';
import { showOutcomeElsewhere } from './showOutcomeElsewhere';

/**
 * Starts to show users the outcomes that they haven't seen yet: now, after each sign-in, and
 * whenever the app comes to the foreground.
 */
export function startOutcomeRecovery() {
  forgetOldAttempts();
  if (!isSignedIn(currentSession())) void resumeAll(null);
  // If a tab was closed, the next tab that comes to the foreground shows the outcome of its
  // actions.
  onSignedIn(({ uid, ended }) => {
    dismissToastsOfOthers(uid);
    hideFromGuests(uid);
    const stop = watchForeground((isInFront) => {
      if (isInFront) void resumeAll(uid, ended);
    });
    return () => {
      stop();
      // Responses that have arrived since the sign-in may have reopened attempts.
      hideFromGuests(uid);
    };
  });
}

async function resumeAll(uid: string | null, ended?: AbortSignal): Promise<void> {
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
  if (isLookedAfterHere(attempt.id)) return;
  noteRepeat(attempt);
  await takeOver(attempt.id, () => lookAfter(attempt, ended));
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
  noteWaitingUser(attempt.key);
  // Shown in this tab, even if another one handles the attempt.
  const isOurs = attempt.outcome !== null || isOverdue(attempt);
  return isOurs ? lookAfter(attempt, ended) : recoverOutcome(attempt, ended);
}

async function lookAfter(attempt: Attempt, ended: AbortSignal | undefined): Promise<void> {
  const lane = attempt.mayRepeat ? 'free' : reserveActionLane(attempt.key, false);
  if (typeof lane !== 'string') lane.enter('resumed');
  const found = await find(attempt, ended).finally(() => typeof lane !== 'string' && lane.end());
  // Another tab may have shown it in the meantime.
  const isToTell = found && (await isUnread(attempt));
  const outcome = combineOutcomes(attempt, isToTell ? found.outcome : null);
  if (!isToTell) return;
  const answered = keepOutcome(attempt, outcome ?? found.outcome);
  if (outcome) await showOutcomeElsewhere(answered, found.lookUp, outcome);
  else markOutcomeSeen(answered);
}

/**
 * Returns null if there is nothing to show, or if the user has signed out again. The outcome is
 * then shown after the next sign-in.
 */
async function find(
  { id, uid }: Attempt,
  ended: AbortSignal | undefined,
): Promise<{ readonly lookUp: LookUp; readonly outcome: Outcome } | null> {
  // Read again, as another tab may have shown the outcome in the meantime.
  const attempt = (await findAttemptsToShow(uid)).find((one) => one.id === id);
  if (!attempt) return null;
  const lookUp = await restoreLookUp(attempt.kind, attempt.wanted);
  if (!lookUp) {
    markOutcomeSeen(attempt);
    return null;
  }
  const known = keptOutcome(attempt);
  if (known) return { lookUp, outcome: await endOf(attempt, lookUp, known, ended) };
  // If the clock was set back meanwhile, the age is negative. The search must not take longer
  // because of that.
  const age = Math.max(0, serverNowMs() - attempt.at);
  const patience = attempt.hasLeft ? Math.max(0, lookUp.patience - age) : 0;
  let endSearch = () => {};
  const seen = await searchRecords(attempt, { ...lookUp, patience }, ended, () => {
    // The user has just tapped again, and already sees that this action is still being checked.
    if (attempt.outcome === null && isUserWaiting(attempt)) return;
    endSearch = showCheckingToast(
      l10nTranslate('sending_stillSearching', { title: lookUp.title() }),
    );
  });
  endSearch();
  if (ended?.aborted && !canSeeOutcome(attempt, null)) return null;
  const isDropped = !attempt.hasLeft && !seen;
  return { lookUp, outcome: isDropped ? { kind: 'dropped' } : outcomeOf(seen) };
}

/**
 * Time limits for checking the records. Short if the user has tapped again, as they see nothing
 * until then. Long after a restart, when nobody is waiting and the connection may be slow.
 */
const [ASKED_MS, UNASKED_MS] = [1_500, 10_000];

/**
 * Checks how an accepted action has ended, if the app was closed before the user could see it. See
 * `mayEndOtherwise`.
 */
async function endOf(
  attempt: Attempt,
  { find, mayEndOtherwise }: LookUp,
  known: Outcome,
  ended: AbortSignal | undefined,
): Promise<Outcome> {
  if (!find || !mayEndOtherwise || known.kind !== 'placed' || known.instead) return known;
  const patience = isUserWaiting(attempt) ? ASKED_MS : UNASKED_MS;
  const seen = await withTimeout(searchRecordsOnce(attempt, find), patience).catch(() => null);
  const isOther = seen !== null && typeof seen === 'object' && 'instead' in seen;
  return isOther && !ended?.aborted ? outcomeOf(seen) : known;
}
