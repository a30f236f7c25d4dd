import { TriangleAlert } from 'lucide-react';
import { stopwatch } from '@/lib/stopwatch';
import { withTimeout } from '@/lib/withTimeout';
import { go } from '@/navigation';
import {
  failureMessageOf,
  isNetworkOrServerError,
  MAX_ARRIVAL_DELAY_MS,
  refusesSession,
  responseIsSuccess,
} from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showCheckingToast, showToast, showToastUntilRead } from '@/ui-kit/Toast/showToast';
import { clearSignOutPending, markSignOutPending } from './leaving';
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
  wasRefused,
} from './session';
import { refreshSignedInUser } from './signIn';

/**
 * Called by the sign-out button. Asks for confirmation, then signs out and removes all saved
 * accounts.
 */
export async function startSignOut(): Promise<void> {
  const session = currentSession();
  const accounts = savedAccounts();
  if (!isSignedIn(session)) return showToast(l10nTranslate('common_loadError'));
  const hasOthers = accounts.some(({ uid }) => uid !== session.uid);
  const agreed = await warn({
    message: [
      l10nTranslate('mine_logoutConfirm'),
      ...(hasOthers ? [l10nTranslate('mine_logoutOthers')] : []),
    ].join('\n'),
    confirmText: l10nTranslate('mine_confirmLogout'),
  });
  if (!agreed || !isCurrentSession(session)) return;
  const uncover = showLoading();
  let endSearch = () => {};
  const onSearch = () => {
    uncover();
    endSearch = showCheckingToast(named(l10nTranslate('sending_searching')));
  };
  const told = await signOut(session, accounts, onSearch).finally(uncover);
  endSearch();
  void showToastUntilRead(told);
}

/** Names the action, as the user may have moved on to something else. */
const named = (text: string) =>
  text && l10nTranslate('sending_titleAndText', { title: l10nTranslate('mine_logout'), text });

/** Maximum time to wait for the exchange. */
const PATIENCE_MS = 3_000;

const hasEnded = () =>
  withTimeout(refreshSignedInUser(), PATIENCE_MS).then(refusesSession, () => false);

const PAUSE_MS = 3_000;

/**
 * Checks repeatedly for `patience` milliseconds whether the exchange has ended the session. The
 * user can use the app meanwhile.
 */
async function endsWithin(patience: number, session: SignedInSession): Promise<boolean> {
  const waited = stopwatch();
  for (;;) {
    if (wasRefused(session.ended)) return true;
    if (!isCurrentSession(session)) return false;
    if (await hasEnded()) return true;
    if (waited() >= patience) return false;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}

interface Circumstances {
  /** Returns false if the user has gone back. If nothing was sent by then, they stay signed in. */
  readonly isWanted: () => boolean;
  readonly onSearch: () => void;
}

/**
 * Ends the session at the exchange. If the session is rejected, that counts as success: browsers
 * repeat a request whose response is lost, and the first one has ended the session.
 */
async function endAtExchange(
  session: SignedInSession,
  accounts: readonly SavedAccount[],
  { isWanted, onSearch }: Circumstances,
) {
  await markSignOutPending([session, ...accounts]);
  if (!isWanted()) {
    clearSignOutPending(accounts);
    return { isDone: false, msg: l10nTranslate('mine_logoutDropped') };
  }
  const answer = await requestLogout(session);
  if (responseIsSuccess(answer) || refusesSession(answer)) return { isDone: true, msg: '' };
  const msg = named(failureMessageOf(answer));
  if (!isNetworkOrServerError(answer)) {
    clearSignOutPending(accounts);
    return { isDone: false, msg };
  }
  if (answer.code === '-1') return { isDone: await endsWithin(0, session), msg };
  // The gateway has timed out, but the exchange may still receive the request.
  onSearch();
  return { isDone: await endsWithin(MAX_ARRIVAL_DELAY_MS, session), msg };
}

/**
 * Signs the user out, and returns the message for them. The message is empty if the sign-out failed
 * and the session has changed meanwhile.
 */
async function signOut(
  session: SignedInSession,
  accounts: readonly SavedAccount[],
  onSearch: () => void,
) {
  const isHere = createStillHereCheck();
  const isWanted = () => isHere() || !isCurrentSession(session);
  const gone = await unbindOtherAccounts(session, accounts, isWanted);
  const { isDone, msg } = await endAtExchange(session, accounts, { isWanted, onSearch });
  if (!isDone) {
    // Keep these accounts in the list, so that the user can sign in to them again.
    clearSignOutPending(gone);
    for (const account of gone) expireSavedToken(account);
    return isCurrentSession(session) ? msg : '';
  }
  // If the exchange has rejected the session meanwhile, the user may already be on the sign-in
  // page, and stays there.
  const leadsHome = isCurrentSession(session) || isHere();
  const isForgotten = isCurrentSession(session)
    ? await signOutLocally(session, accounts)
    : await dropSavedAccounts(accounts);
  if (leadsHome) go('/main');
  return l10nTranslate(isForgotten ? 'mine_logoutSuccess' : 'common_loadError');
}

/**
 * Signs out the other accounts one by one, until the session ends or the user goes back. Returns
 * the accounts that were signed out.
 */
async function unbindOtherAccounts(
  session: SignedInSession,
  accounts: readonly SavedAccount[],
  isWanted: () => boolean,
): Promise<readonly SavedAccount[]> {
  const gone: SavedAccount[] = [];
  for (const account of accounts) {
    const saved = findSavedAccount(account.uid);
    if (account.uid === session.uid || !saved || !isSameCredential(saved, account)) continue;
    if (!isCurrentSession(session) || !isWanted()) break;
    const isGone = withTimeout(signOutOtherAccount(account.uid, session), PATIENCE_MS);
    if (await isGone.catch(() => false)) gone.push(account);
  }
  return gone;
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
  const isForgotten = await dropSavedAccounts([...accounts, ...own]);
  if (isCurrentSession(session)) endSession();
  return isForgotten;
}

/**
 * Signs out all accounts on this device. The session continues until the device has deleted them.
 * Then `onForgotten` runs, while the user's settings are still active.
 */
export async function signOutAllAccounts(
  session: SignedInSession,
  onForgotten: () => void,
): Promise<boolean> {
  const accounts = savedAccounts();
  if (!(await dropSavedAccounts(accounts))) {
    // Accounts that are still stored would be back after a restart, so keep showing them.
    await reloadSavedAccounts();
    return false;
  }
  if (!isCurrentSession(session)) return true;
  onForgotten();
  const others = accounts.filter(({ uid }) => uid !== session.uid);
  const told = Promise.all(others.map(({ uid }) => signOutOtherAccount(uid, session))).then(() =>
    requestLogout(session),
  );
  await withTimeout(told, PATIENCE_MS).catch(() => {});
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
  const agreed = await warn({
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

interface Warning {
  readonly message: string;
  readonly confirmText: string;
  readonly cancelText?: string;
}

/** Asks for confirmation before an account is removed from this device. */
const warn = (warning: Warning) =>
  confirm({
    ...warning,
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    buttonLayout: 'horizontal',
    showClose: !warning.cancelText,
  });
