import { go, isPageOpen, returnToPageBefore } from '@/navigation';
import { describeError, log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { accountChange } from './accountChange';
import { restoreSession } from './restoreSession';
import { activeAccount, loadSavedAccounts } from './savedAccounts';
import { currentSession, endSession, isSignedIn } from './session';

/** Applies a sign-in, sign-out or change of account in another browser tab to this one. */
export async function syncSessionAcrossTabs() {
  try {
    await secureStore().reload();
  } catch (error) {
    return log.error(
      `Loading the accounts after a change in another tab failed: ${describeError(error)}`,
    );
  }
  loadSavedAccounts();
  // Don't interrupt the user while they switch or add an account in this tab. If they leave the
  // sign-in page without signing in, the stored account is restored anyway.
  if (accountChange.getState().isBusy) return;
  const session = currentSession();
  const stored = activeAccount();
  if (stored ? stored.token === session.token : !isSignedIn(session)) return;
  if (isSignedIn(session)) go('/main');
  const isRestored = restoreSession();
  if (!isRestored && isSignedIn(session)) endSession();
  // The user had to sign in here, and has done so in the other tab.
  if (isRestored && isPageOpen('/login')) returnToPageBefore('/login');
}
