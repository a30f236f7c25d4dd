import { go, push } from '@/navigation';
import { failureMessageOf, isUndecided } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type LoginPrefill, loginPrefillOf } from './loginPrefill';
import { signOutOtherAccount } from './queries';
import { restoreSession } from './restoreSession';
import { runAccountChange } from './runAccountChange';
import { findSavedAccount, type SavedAccount, savedAccounts } from './savedAccounts';
import { currentSession, endSession, isCurrentSession, isSignedIn } from './session';
import { saveCurrentAccount, signInToSaved } from './signIn';

export type SwitchAccountResult = 'success' | 'noChange' | 'needRelogin' | 'reachMax';

/** Includes the signed-in account. */
export const MAX_ACCOUNTS = 5;

/** Switches to another saved account. If its token is no longer valid, opens the sign-in page. */
export async function switchTo(uid: string): Promise<SwitchAccountResult> {
  const target = findSavedAccount(uid);
  if (!target || uid === currentSession().uid) return 'noChange';
  return (await runAccountChange({}, () => switchToAccount(target))) ?? 'noChange';
}

async function switchToAccount(target: SavedAccount): Promise<SwitchAccountResult> {
  saveCurrentAccount();
  const session = currentSession();
  if (target.token) {
    const signingIn = signInToSaved(target);
    const hideLoading = showLoading({ coversLock: true });
    const result = await signingIn.finally(hideLoading);
    if (result.data) return finishSwitch();
    if (!isCurrentSession(session)) return 'noChange';
    // The connection has failed, which says nothing about the token. Keep the current user signed
    // in.
    if (findSavedAccount(target.uid)?.token && isUndecided(result)) {
      showToast(failureMessageOf(result));
      return 'noChange';
    }
  }
  showToast(l10nTranslate('mine_switchAccountExpired'));
  return signInAgain(target);
}

function finishSwitch(): SwitchAccountResult {
  go('/main');
  showToast(l10nTranslate('mine_switchAccountSwitchSuccess'), 'success');
  return 'success';
}

async function signInAgain(target: SavedAccount): Promise<SwitchAccountResult> {
  const accountsBefore = savedAccounts();
  if (!(await openSignIn(loginPrefillOf(target)))) return finishWithoutSignIn();
  for (const { uid } of accountsBefore)
    if (!findSavedAccount(uid)) signOutOtherAccount(uid, currentSession());
  return finishSwitch();
}

/** Opens the sign-in page to add an account to the saved ones. */
export async function addAccount(): Promise<SwitchAccountResult> {
  if (savedAccounts().length >= MAX_ACCOUNTS) {
    showToast(l10nTranslate('mine_switchAccountMaxTip', { count: MAX_ACCOUNTS - 1 }));
    return 'reachMax';
  }
  return (await runAccountChange({ isAdding: true }, signInToAnother)) ?? 'noChange';
}

async function signInToAnother(): Promise<SwitchAccountResult> {
  saveCurrentAccount();
  const accountsBefore = savedAccounts();
  const { uid } = currentSession();
  if (!(await openSignIn())) return finishWithoutSignIn();
  if (currentSession().uid === uid) return 'noChange';
  go('/main');
  if (accountsBefore.some((account) => account.uid === currentSession().uid)) {
    showToast(l10nTranslate('mine_switchAccountExist'));
  }
  return 'success';
}

/**
 * Called when the user has left the sign-in page. If their last session couldn't be restored,
 * because it has ended at the exchange or in another tab, opens the home page.
 */
function finishWithoutSignIn(): SwitchAccountResult {
  if (isSignedIn(currentSession())) return 'noChange';
  go('/main');
  return 'needRelogin';
}

/**
 * Opens the sign-in page and ends the session. If the user leaves the page without signing in, the
 * last session is restored. It stays stored until then, even if the app is closed. Returns whether
 * the user has signed in.
 */
async function openSignIn(loginPrefill: LoginPrefill | null = null): Promise<boolean> {
  endSession();
  await push('/login', { loginPrefill });
  if (isSignedIn(currentSession())) return true;
  restoreSession();
  return false;
}
