import { closeLockScreen, go, push } from '@/navigation';
import { currentSession, isSignedIn, signOutAllAccounts } from '@/session';
import { removePattern } from './pattern';
import { patternAttempts } from './patternAttempts';

/**
 * For users who can't unlock the app. Removes all accounts and the pattern from this device, also
 * without a connection, and opens the sign-in page, which asks for the password. Returns false if
 * the accounts couldn't be removed; the app then stays locked.
 */
export async function removeAccountsAndSignIn(): Promise<boolean> {
  const session = currentSession();
  if (isSignedIn(session)) {
    const areRemoved = await signOutAllAccounts(session, () => {
      removePattern();
      void patternAttempts.reset();
    });
    if (!areRemoved) return false;
  }
  closeLockScreen();
  go('/main');
  void push('/login');
  return true;
}
