import { go, isPageOpen, returnToPageBefore } from '@/navigation';
import { errorText, log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { accountFlow } from './accountFlow';
import { restoreSession } from './restoreSession';
import { activeAccount, loadSavedAccounts } from './savedAccounts';
import { currentSession, endSession, isSignedIn } from './session';

/** A sign-in, sign-out or change of account in another tab of the browser holds for this one too. */
export async function followOtherTab() {
  try {
    await secureStore().reload();
  } catch (error) {
    return log.error(`accounts of another tab not read: ${errorText(error)}`);
  }
  loadSavedAccounts();
  // A change of account that is under way here ends with a look at what is stored.
  if (accountFlow.getState().isBusy) return;
  const session = currentSession();
  const stored = activeAccount();
  if (stored ? stored.token === session.token : !isSignedIn(session)) return;
  if (isSignedIn(session)) go('/main');
  const isRestored = restoreSession();
  if (!isRestored && isSignedIn(session)) endSession();
  // Whoever was asked to sign in here has done so there.
  if (isRestored && isPageOpen('/login')) returnToPageBefore('/login');
}
