import { withinTime } from '@/lib/withinTime';
import { SLOWEST_GATEWAY_MS, serverNowMs } from '@/net/http';
import { watchForeground } from '@/platform/appLifecycle';
import { currentSession, isSignedIn, onSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { endNewsOfOthers } from '@/ui-kit/Toast/endNewsOfOthers';
import { showSearch } from '@/ui-kit/Toast/showToast';
import {
  type Attempt,
  closeAttempt,
  forgetOldAttempts,
  hideFromGuests,
  isForUser,
  isUnread,
  keepOutcome,
  keptOutcome,
  openAttempts,
} from './attempts';
import { takeLane } from './lanes';
import { type LookUp, lookUpAgain } from './lookUp';
import { type Outcome, outcomeOf } from './outcome';
import { isLookedAfterHere, takeOver } from './ownership';
import { hasQuestion, noteQuestion } from './reading';
import { noteRepeat, tellForAll } from './repeats';
import { lookNow, search } from './search';
import { tellElsewhere } from './tellElsewhere';

/** From now on each user hears, as soon as he is there, what came of the changes he doesn't know of. */
export function resumeSending() {
  forgetOldAttempts();
  if (!isSignedIn(currentSession())) void resumeAll(null);
  // What a closed tab has sent is told by the next one that comes to the front.
  onSignedIn(({ uid, ended }) => {
    endNewsOfOthers(uid);
    hideFromGuests(uid);
    const stop = watchForeground((isInFront) => {
      if (isInFront) void resumeAll(uid, ended);
    });
    return () => {
      stop();
      // An answer that has come since opens it again.
      hideFromGuests(uid);
    };
  });
}

async function resumeAll(uid: string | null, ended?: AbortSignal): Promise<void> {
  for (const attempt of await openAttempts(uid)) void resume(attempt, ended);
}

/**
 * Goes on with what the app had sent when it was closed, or the user signed out, and says what has come
 * of it. Until that is certain, the same action waits, unless it may be repeated. Once his session has
 * `ended`, the records are those of somebody else.
 */
export async function resume(attempt: Attempt, ended: AbortSignal | undefined): Promise<void> {
  if (isLookedAfterHere(attempt.id)) return;
  noteRepeat(attempt);
  await takeOver(attempt.id, () => lookAfter(attempt, ended));
  // What another tab looks after says nothing of those that are told here.
  tellForAll(attempt, null);
}

/** The page that has sent it should know by then: it sleeps in the background. */
const isOverdue = ({ at }: Attempt) => serverNowMs() - at > 1.5 * SLOWEST_GATEWAY_MS;

/** For who taps where he has yet to read what came of the last one: he is told as soon as it is known. */
export function tellWhoAsks(attempt: Attempt, ended: AbortSignal | undefined): Promise<void> {
  noteQuestion(attempt.key);
  // Whichever page has the answer: it is told here.
  const isOurs = attempt.outcome !== null || isOverdue(attempt);
  return isOurs ? lookAfter(attempt, ended) : resume(attempt, ended);
}

async function lookAfter(attempt: Attempt, ended: AbortSignal | undefined): Promise<void> {
  const lane = attempt.mayRepeat ? 'free' : takeLane(attempt.key, false);
  if (typeof lane !== 'string') lane.enter('resumed');
  const found = await find(attempt, ended).finally(() => typeof lane !== 'string' && lane.end());
  // Another tab may have told it meanwhile.
  const isToTell = found && (await isUnread(attempt));
  const outcome = tellForAll(attempt, isToTell ? found.outcome : null);
  if (!isToTell) return;
  const answered = keepOutcome(attempt, outcome ?? found.outcome);
  if (outcome) await tellElsewhere(answered, found.lookUp, outcome);
  else closeAttempt(answered);
}

/** Null where there is nothing to tell, or not now: who has signed out again hears of it the next time. */
async function find(
  { id, uid }: Attempt,
  ended: AbortSignal | undefined,
): Promise<{ readonly lookUp: LookUp; readonly outcome: Outcome } | null> {
  // Another tab may have told it while this one waited.
  const attempt = (await openAttempts(uid)).find((one) => one.id === id);
  if (!attempt) return null;
  const lookUp = await lookUpAgain(attempt.kind, attempt.wanted);
  if (!lookUp) {
    closeAttempt(attempt);
    return null;
  }
  const known = keptOutcome(attempt);
  if (known) return { lookUp, outcome: await endOf(attempt, lookUp, known, ended) };
  // A clock that has been put right since doesn't make it longer.
  const age = Math.max(0, serverNowMs() - attempt.at);
  const patience = attempt.hasLeft ? Math.max(0, lookUp.patience - age) : 0;
  let endSearch = () => {};
  const seen = await search(attempt, { ...lookUp, patience }, ended, () => {
    // Whose tap has to wait has just read that, and that nothing new was sent.
    if (attempt.outcome === null && hasQuestion(attempt)) return;
    endSearch = showSearch(l10nTranslate('sending_stillSearching', { title: lookUp.title() }));
  });
  endSearch();
  if (ended?.aborted && !isForUser(attempt, null)) return null;
  const isDropped = !attempt.hasLeft && !seen;
  return { lookUp, outcome: isDropped ? { kind: 'dropped' } : outcomeOf(seen) };
}

/** Who taps again hears nothing else until then; after a restart nobody waits, and a line may be slow. */
const [ASKED_MS, UNASKED_MS] = [1_500, 10_000];

/** What has come of it after the exchange's yes, where the app was closed before it could say so. */
async function endOf(
  attempt: Attempt,
  { find, mayEndOtherwise }: LookUp,
  known: Outcome,
  ended: AbortSignal | undefined,
): Promise<Outcome> {
  if (!find || !mayEndOtherwise || known.kind !== 'placed' || known.instead) return known;
  const patience = hasQuestion(attempt) ? ASKED_MS : UNASKED_MS;
  const seen = await withinTime(lookNow(attempt, find), patience).catch(() => null);
  const isOther = seen !== null && typeof seen === 'object' && 'instead' in seen;
  return isOther && !ended?.aborted ? outcomeOf(seen) : known;
}
