import { watchForeground } from '@/platform/appLifecycle';
import { currentSession, isSignedIn, onSignedIn } from '@/session';
import { forgetOldAttempts, openAttempts } from './attempts';
import { resume } from './resume';

/** From now on each user hears, as soon as he is there, what came of the changes he doesn't know of. */
export function resumeSending() {
  forgetOldAttempts();
  if (!isSignedIn(currentSession())) void resumeAll(null);
  // What a closed tab has sent is told by the next one that comes to the front.
  onSignedIn(({ uid, ended }) =>
    watchForeground((isInFront) => {
      if (isInFront) void resumeAll(uid, ended);
    }),
  );
}

async function resumeAll(uid: string | null, ended?: AbortSignal): Promise<void> {
  for (const attempt of await openAttempts(uid)) void resume(attempt, ended);
}
