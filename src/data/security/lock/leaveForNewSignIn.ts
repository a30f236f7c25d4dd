import { go, push, unlockPages } from '@/navigation';
import { currentSession, forgetDevice, isSignedIn } from '@/session';
import { patternAttempts } from './attempts';
import { removePattern } from './pattern';

/**
 * For who can't open the lock. It stays until the device has let go of all accounts, whatever the
 * exchange says; the pattern goes with them, as the next sign-in asks for the password. Answers
 * whether the way to it is free.
 */
export async function leaveForNewSignIn(): Promise<boolean> {
  const session = currentSession();
  if (isSignedIn(session)) {
    const isForgotten = await forgetDevice(session, () => {
      removePattern();
      void patternAttempts.restore();
    });
    if (!isForgotten) return false;
  }
  unlockPages();
  go('/main');
  void push('/login');
  return true;
}
