import { serverNowMs } from '@/net/http';
import { currentSession, isSignedIn, onSignedIn } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type Attempt, closeAttempt, forgetOldAttempts, openAttempts, search } from './attempts';
import { lookUpAgain } from './lookUp';
import { takeOver } from './ownership';
import { outcomeOf } from './sendOnce';
import { tellLater } from './tellLater';
import { beginTurn } from './turns';

/**
 * Goes on looking for what was on its way when the app was closed or the user signed out, and says
 * what has come of it. Until then the same action waits.
 */
export function resumeSending() {
  forgetOldAttempts();
  if (!isSignedIn(currentSession())) resumeAll(null);
  onSignedIn(({ uid, ended }) => {
    resumeAll(uid, ended);
  });
}

function resumeAll(uid: string | null, ended?: AbortSignal) {
  for (const attempt of openAttempts(uid)) {
    void takeOver(attempt.id, () => resume(attempt, ended));
  }
}

async function resume(attempt: Attempt, ended: AbortSignal | undefined): Promise<void> {
  const turn = beginTurn(attempt.key, false);
  if (typeof turn !== 'string') turn.enter('searching');
  try {
    const lookUp = await lookUpAgain(attempt.kind, attempt.wanted);
    if (!lookUp) return void closeAttempt(attempt);
    const patience = Math.max(0, attempt.at + lookUp.patience - serverNowMs());
    if (patience > 0 && lookUp.find) {
      showToast(l10nTranslate('sending_stillSearching', { title: lookUp.title() }), 'info');
    }
    const seen = await search(attempt, { ...lookUp, patience }, ended);
    // Who has signed out again hears of it the next time.
    if (!seen && ended?.aborted) return;
    closeAttempt(attempt);
    void tellLater(lookUp, outcomeOf(seen));
  } finally {
    if (typeof turn !== 'string') turn.end();
  }
}
