import { TriangleAlert } from 'lucide-react';
import { stopwatch } from '@/lib/stopwatch';
import { withTimeout } from '@/lib/withTimeout';
import { go } from '@/navigation';
import {
  failureMessageOf,
  isNetworkOrServerError,
  isSessionRefused,
  MAX_ARRIVAL_DELAY_MS,
  responseIsSuccess,
} from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showCheckingToast, showToast, showToastUntilRead } from '@/ui-kit/Toast/showToast';
import { requestLogout, signOutOtherAccount } from './queries';
import {
  dropSavedAccounts,
  expireSavedToken,
  findSavedAccount,
  isCredentialSaved,
  isSameCredential,
  reloadSavedAccounts,
  type SavedAccount,
  savedAccounts,
} from './savedAccounts';
import {
  currentSession,
  endSession,
  isCurrentSession,
  isSignedIn,
  type SignedInSession,
  wasSessionRefused,
} from './session';
import { refreshSignedInUser } from './signIn';
import { clearSignOutPending, markSignOutPending } from './signOutPending';

/**
 * Called by the sign-out button. Asks for confirmation, then signs out and removes all saved
 * accounts.
 */
export async function startSignOut(): Promise<void> {
  const session = currentSession();
  const accounts = savedAccounts();
  if (!isSignedIn(session)) return showToast(l10nTranslate('common_loadError'));
  const hasOthers = accounts.some(({ uid }) => uid !== session.uid);
  const agreed = await confirmRemoval({
    message: [
      l10nTranslate('mine_logoutConfirm'),
      ...(hasOthers ? [l10nTranslate('mine_logoutOthers')] : []),
    ].join('\n'),
    confirmText: l10nTranslate('mine_confirmLogout'),
  });
  if (!agreed || !isCurrentSession(session)) return;
  const hideLoading = showLoading();
  let hideCheckingToast = () => {};
  const onCheckStarted = () => {
    hideLoading();
    hideCheckingToast = showCheckingToast(withTitle(l10nTranslate('sending_searching')));
  };
  const message = await signOut(session, accounts, onCheckStarted).finally(hideLoading);
  hideCheckingToast();
  void showToastUntilRead(message);
}

/** Names the action, as the user may have moved on to something else. */
const withTitle = (text: string) =>
  text && l10nTranslate('sending_titleAndText', { title: l10nTranslate('mine_logout'), text });

/** Maximum time to wait for the exchange. */
const TIMEOUT_MS = 3_000;

const hasSessionEnded = () =>
  withTimeout(refreshSignedInUser(), TIMEOUT_MS).then(isSessionRefused, () => false);

const CHECK_DELAY_MS = 3_000;

/**
 * Checks repeatedly for `timeoutMs` milliseconds whether the exchange has ended the session. The
 * user can use the app meanwhile.
 */
async function checkUntilEnded(timeoutMs: number, session: SignedInSession): Promise<boolean> {
  const waited = stopwatch();
  for (;;) {
    if (wasSessionRefused(session.ended)) return true;
    if (!isCurrentSession(session)) return false;
    if (await hasSessionEnded()) return true;
    if (waited() >= timeoutMs) return false;
    await new Promise((resolve) => setTimeout(resolve, CHECK_DELAY_MS));
  }
}

interface SignOutCallbacks {
  /** Returns false if the user has gone back. If nothing was sent by then, they stay signed in. */
  readonly canContinue: () => boolean;
  /** Called if a gateway has timed out, and the app has to check whether the session has ended. */
  readonly onCheckStarted: () => void;
}

/**
 * Ends the session at the exchange. If the session is rejected, that counts as success: browsers
 * repeat a request whose response is lost, and the first one has ended the session.
 */
async function endAtExchange(
  session: SignedInSession,
  accounts: readonly SavedAccount[],
  { canContinue, onCheckStarted }: SignOutCallbacks,
) {
  // The session's own account is missing in the list if its password has leaked.
  const users = [session, ...accounts];
  await markSignOutPending(users);
  if (!canContinue()) {
    clearSignOutPending(users);
    return { isDone: false, msg: l10nTranslate('mine_logoutDropped') };
  }
  const response = await requestLogout(session);
  if (responseIsSuccess(response) || isSessionRefused(response)) return { isDone: true, msg: '' };
  const msg = withTitle(failureMessageOf(response));
  if (!isNetworkOrServerError(response)) {
    clearSignOutPending(users);
    return { isDone: false, msg };
  }
  // Without any response, check only once.
  if (response.code === '-1') return { isDone: await checkUntilEnded(0, session), msg };
  // A gateway has timed out, but the exchange may still receive the request.
  onCheckStarted();
  return { isDone: await checkUntilEnded(MAX_ARRIVAL_DELAY_MS, session), msg };
}

/**
 * Signs the user out, and returns the message for them. The message is empty if the sign-out failed
 * and the session has changed meanwhile.
 */
async function signOut(
  session: SignedInSession,
  accounts: readonly SavedAccount[],
  onCheckStarted: () => void,
) {
  const isStillHere = createStillHereCheck();
  // If the session has ended, the app has left the page itself.
  const canContinue = () => isStillHere() || !isCurrentSession(session);
  const signedOut = await unbindOtherAccounts(session, accounts, canContinue);
  const { isDone, msg } = await endAtExchange(session, accounts, {
    canContinue,
    onCheckStarted,
  });
  if (!isDone) {
    // Keep these accounts in the list, so that the user can sign in to them again.
    clearSignOutPending(signedOut);
    for (const account of signedOut) expireSavedToken(account);
    return isCurrentSession(session) ? msg : '';
  }
  // If the exchange has rejected the session meanwhile, the user may already be on the sign-in
  // page, and stays there.
  const opensHome = isCurrentSession(session) || isStillHere();
  const isDeleted = isCurrentSession(session)
    ? await signOutLocally(session, accounts)
    : await dropSavedAccounts(accounts);
  if (opensHome) go('/main');
  return l10nTranslate(isDeleted ? 'mine_logoutSuccess' : 'common_loadError');
}

/**
 * Signs out the other accounts one by one, until the session ends or the user goes back. Returns
 * the accounts that were signed out.
 */
async function unbindOtherAccounts(
  session: SignedInSession,
  accounts: readonly SavedAccount[],
  canContinue: () => boolean,
): Promise<readonly SavedAccount[]> {
  const signedOut: SavedAccount[] = [];
  for (const account of accounts) {
    const saved = findSavedAccount(account.uid);
    if (account.uid === session.uid || !saved || !isSameCredential(saved, account)) continue;
    if (!isCurrentSession(session) || !canContinue()) break;
    const unbinding = withTimeout(signOutOtherAccount(account.uid, session), TIMEOUT_MS);
    if (await unbinding.catch(() => false)) signedOut.push(account);
  }
  return signedOut;
}

/**
 * Ends the session on this device, and deletes everything stored for it and for `accounts`.
 * `accounts` is the list from when the user decided to sign out: accounts that have signed in since
 * then stay. Returns whether the device has deleted everything.
 */
export async function signOutLocally(
  session: SignedInSession,
  accounts: readonly SavedAccount[] = [],
): Promise<boolean> {
  if (!isCurrentSession(session)) return false;
  const own = savedAccounts().filter((account) => isSameCredential(account, session));
  // Delete first: if the user reloads the app immediately, nobody must be signed in.
  const isDeleted = await dropSavedAccounts([...accounts, ...own]);
  if (isCurrentSession(session)) endSession();
  return isDeleted;
}

/**
 * Signs out all accounts on this device. The session continues until the device has deleted them.
 * Then `onDeleted` runs, while the user's settings are still active. Returns false if the device
 * couldn't delete them.
 */
export async function signOutAllAccounts(
  session: SignedInSession,
  onDeleted: () => void,
): Promise<boolean> {
  const accounts = savedAccounts();
  if (!(await dropSavedAccounts(accounts))) {
    // Accounts that are still stored would be back after a restart, so keep showing them.
    await reloadSavedAccounts();
    return false;
  }
  if (!isCurrentSession(session)) return true;
  onDeleted();
  const others = accounts.filter(({ uid }) => uid !== session.uid);
  const requests = Promise.all(others.map(({ uid }) => signOutOtherAccount(uid, session))).then(
    () => requestLogout(session),
  );
  await withTimeout(requests, TIMEOUT_MS).catch(() => {});
  if (isCurrentSession(session)) endSession();
  return true;
}

/**
 * Removes a saved account after a confirmation. Does nothing for the signed-in account, which has
 * to sign out instead.
 */
export async function removeAccount(uid: string): Promise<void> {
  const session = currentSession();
  const account = findSavedAccount(uid);
  if (!isSignedIn(session) || !account || uid === session.uid) return;
  const agreed = await confirmRemoval({
    message: l10nTranslate('mine_switchAccountDeleteConfirm'),
    confirmText: l10nTranslate('common_confirm'),
    cancelText: l10nTranslate('common_cancel'),
  });
  if (!agreed) return;
  const isRemoved =
    isCurrentSession(session) && isCredentialSaved(account) && (await dropSavedAccounts([account]));
  if (!isRemoved) return showToast(l10nTranslate('common_loadError'));
  showToast(l10nTranslate('mine_switchAccountDeleteSuccess'), 'success');
  signOutOtherAccount(uid, session);
}

interface RemovalPrompt {
  readonly message: string;
  readonly confirmText: string;
  readonly cancelText?: string;
}

/** Asks for confirmation before an account is removed from this device. */
const confirmRemoval = (prompt: RemovalPrompt) =>
  confirm({
    ...prompt,
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    buttonLayout: 'horizontal',
    showClose: !prompt.cancelText,
  });
