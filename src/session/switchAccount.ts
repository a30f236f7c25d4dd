import { go, push } from '@/navigation';
import { isUnanswered, reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type LoginPrefill, loginPrefillOf } from './loginPrefill';
import { unbindDevice } from './queries';
import { restoreSession } from './restoreSession';
import { runAccountFlow } from './runAccountFlow';
import { type SavedAccount, savedAccount, savedAccounts } from './savedAccounts';
import { currentSession, endSession, isCurrent, isSignedIn } from './session';
import { saveCurrentAccount, signInToSaved } from './signIn';

export type SwitchAccountResult = 'success' | 'noChange' | 'needRelogin' | 'reachMax';

/** The signed-in account and those added to it. */
export const MAX_ACCOUNTS = 5;

/** Signs in to another saved account, or lets the user do so when its token is no longer good. */
export async function switchTo(uid: string): Promise<SwitchAccountResult> {
  const target = savedAccount(uid);
  if (!target || uid === currentSession().uid) return 'noChange';
  return (await runAccountFlow({}, () => leaveFor(target))) ?? 'noChange';
}

async function leaveFor(target: SavedAccount): Promise<SwitchAccountResult> {
  saveCurrentAccount();
  const session = currentSession();
  if (target.token) {
    const result = await signInToSaved(target).finally(showLoading({ coversLock: true }));
    if (result.data) return arrive();
    if (!isCurrent(session)) return 'noChange';
    // A lost connection says nothing about the token: the user stays who they are.
    if (savedAccount(target.uid)?.token && isUnanswered(result)) {
      showToast(reasonOf(result));
      return 'noChange';
    }
  }
  showToast(l10nTranslate('mine_switchAccountExpired'));
  return signInAgain(target);
}

function arrive(): SwitchAccountResult {
  go('/main');
  showToast(l10nTranslate('mine_switchAccountSwitchSuccess'), 'success');
  return 'success';
}

async function signInAgain(target: SavedAccount): Promise<SwitchAccountResult> {
  const listed = savedAccounts();
  if (!(await openSignIn(loginPrefillOf(target)))) return withoutSignIn();
  for (const { uid } of listed) if (!savedAccount(uid)) unbindDevice(uid, currentSession());
  return arrive();
}

/** Lets the user sign in to one more account; the saved ones stay. */
export async function addAccount(): Promise<SwitchAccountResult> {
  if (savedAccounts().length >= MAX_ACCOUNTS) {
    showToast(l10nTranslate('mine_switchAccountMaxTip', { count: MAX_ACCOUNTS - 1 }));
    return 'reachMax';
  }
  return (await runAccountFlow({ isAdding: true }, signInToAnother)) ?? 'noChange';
}

async function signInToAnother(): Promise<SwitchAccountResult> {
  saveCurrentAccount();
  const listed = savedAccounts();
  const { uid } = currentSession();
  if (!(await openSignIn())) return withoutSignIn();
  if (currentSession().uid === uid) return 'noChange';
  go('/main');
  if (listed.some((account) => account.uid === currentSession().uid)) {
    showToast(l10nTranslate('mine_switchAccountExist'));
  }
  return 'success';
}

/** The last user can be gone by then: the exchange, or another tab, has ended the session. */
function withoutSignIn(): SwitchAccountResult {
  if (isSignedIn(currentSession())) return 'noChange';
  go('/main');
  return 'needRelogin';
}

/**
 * The sign-in page is used as a guest. Who leaves it without signing in is the last user again:
 * what is stored still says so, even if the app ends in between.
 */
async function openSignIn(loginPrefill: LoginPrefill | null = null): Promise<boolean> {
  endSession();
  await push('/login', { loginPrefill });
  if (isSignedIn(currentSession())) return true;
  restoreSession();
  return false;
}
