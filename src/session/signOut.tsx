import { TriangleAlert } from 'lucide-react';
import { stopwatch } from '@/lib/stopwatch';
import { withinTime } from '@/lib/withinTime';
import { go } from '@/navigation';
import {
  isLost,
  reasonOf,
  refusesSession,
  responseIsSuccess,
  SLOWEST_GATEWAY_MS,
} from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showNews, showSearch, showToast } from '@/ui-kit/Toast/showToast';
import { beginLeaving, cancelLeaving } from './leaving';
import { requestLogout, unbindDevice } from './queries';
import {
  dropSavedAccounts,
  expireSavedToken,
  isSaved,
  reloadSavedAccounts,
  type SavedAccount,
  sameCredential,
  savedAccount,
  savedAccounts,
} from './savedAccounts';
import {
  currentSession,
  endSession,
  isCurrent,
  isSignedIn,
  type SignedInSession,
  wasRefused,
} from './session';
import { refreshSignedInUser } from './signIn';

/** The sign-out button: asks first, then signs out here and forgets the other saved accounts too. */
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
  if (!agreed || !isCurrent(session)) return;
  const uncover = showLoading();
  let endSearch = () => {};
  const onSearch = () => {
    uncover();
    endSearch = showSearch(named(l10nTranslate('sending_searching')));
  };
  const told = await signOut(session, accounts, onSearch).finally(uncover);
  endSearch();
  void showNews(told);
}

/** For who may have gone on to something else by then. */
const named = (text: string) =>
  text && l10nTranslate('sending_titleAndText', { title: l10nTranslate('mine_logout'), text });

/** Nobody waits longer than that for the exchange to hear of it. */
const PATIENCE_MS = 3_000;

const hasEnded = () =>
  withinTime(refreshSignedInUser(), PATIENCE_MS).then(refusesSession, () => false);

const PAUSE_MS = 3_000;

/** Whoever has asked for it waits for that long, and sees the app meanwhile. */
async function endsWithin(patience: number, session: SignedInSession): Promise<boolean> {
  const waited = stopwatch();
  for (;;) {
    if (wasRefused(session.ended)) return true;
    if (!isCurrent(session)) return false;
    if (await hasEnded()) return true;
    if (waited() >= patience) return false;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}

interface Circumstances {
  /** Who has gone back before it leaves stays signed in. */
  readonly isWanted: () => boolean;
  readonly onSearch: () => void;
}

/** Browsers repeat a request whose answer is lost: the session that the first one has ended is refused. */
async function endAtExchange(
  session: SignedInSession,
  accounts: readonly SavedAccount[],
  { isWanted, onSearch }: Circumstances,
) {
  await beginLeaving([session, ...accounts]);
  if (!isWanted()) {
    cancelLeaving(accounts);
    return { isDone: false, msg: l10nTranslate('mine_logoutDropped') };
  }
  const answer = await requestLogout(session);
  if (responseIsSuccess(answer) || refusesSession(answer)) return { isDone: true, msg: '' };
  const msg = named(reasonOf(answer));
  if (!isLost(answer)) {
    cancelLeaving(accounts);
    return { isDone: false, msg };
  }
  if (answer.code === '-1') return { isDone: await endsWithin(0, session), msg };
  // A gateway that gives up doesn't take back what it has passed on.
  onSearch();
  return { isDone: await endsWithin(SLOWEST_GATEWAY_MS, session), msg };
}

/** Ends with what to tell the user: nothing when the session has changed in the meantime. */
async function signOut(
  session: SignedInSession,
  accounts: readonly SavedAccount[],
  onSearch: () => void,
) {
  const isHere = watchPlace();
  const isWanted = () => isHere() || !isCurrent(session);
  const gone = await unbindOtherAccounts(session, accounts, isWanted);
  const { isDone, msg } = await endAtExchange(session, accounts, { isWanted, onSearch });
  if (!isDone) {
    // They stay in the list, to be signed in to again.
    cancelLeaving(gone);
    for (const account of gone) expireSavedToken(account);
    return isCurrent(session) ? msg : '';
  }
  // Whom the exchange has refused meanwhile may be at the sign-in page already.
  const leadsHome = isCurrent(session) || isHere();
  const isForgotten = isCurrent(session)
    ? await signOutLocally(session, accounts)
    : await dropSavedAccounts(accounts);
  if (leadsHome) go('/main');
  return l10nTranslate(isForgotten ? 'mine_logoutSuccess' : 'common_loadError');
}

/** One after the other; stops when the session ends, or the user has gone back. Answers those that have gone. */
async function unbindOtherAccounts(
  session: SignedInSession,
  accounts: readonly SavedAccount[],
  isWanted: () => boolean,
): Promise<readonly SavedAccount[]> {
  const gone: SavedAccount[] = [];
  for (const account of accounts) {
    const saved = savedAccount(account.uid);
    if (account.uid === session.uid || !saved || !sameCredential(saved, account)) continue;
    if (!isCurrent(session) || !isWanted()) break;
    const isGone = withinTime(unbindDevice(account.uid, session), PATIENCE_MS);
    if (await isGone.catch(() => false)) gone.push(account);
  }
  return gone;
}

/**
 * Ends the session on this device and removes what is stored for it, and for `accounts` as they
 * were when the user decided. Answers whether the device has let go of everything.
 */
export async function signOutLocally(
  session: SignedInSession,
  accounts: readonly SavedAccount[] = [],
): Promise<boolean> {
  if (!isCurrent(session)) return false;
  const own = savedAccounts().filter((account) => sameCredential(account, session));
  // Whoever loads the app right after finds nobody signed in.
  const isForgotten = await dropSavedAccounts([...accounts, ...own]);
  if (isCurrent(session)) endSession();
  return isForgotten;
}

/**
 * Signs out of everything that this device keeps. The session goes on until the device has let go
 * of all accounts; `onForgotten` runs then, while the account's own settings are still in force.
 */
export async function forgetDevice(
  session: SignedInSession,
  onForgotten: () => void,
): Promise<boolean> {
  const accounts = savedAccounts();
  if (!(await dropSavedAccounts(accounts))) {
    // What the device still has is there again after a restart: it must not look forgotten here.
    await reloadSavedAccounts();
    return false;
  }
  if (!isCurrent(session)) return true;
  onForgotten();
  const others = accounts.filter(({ uid }) => uid !== session.uid);
  const told = Promise.all(others.map(({ uid }) => unbindDevice(uid, session))).then(() =>
    requestLogout(session),
  );
  await withinTime(told, PATIENCE_MS).catch(() => {});
  if (isCurrent(session)) endSession();
  return true;
}

/** Takes an account off the list, after a question. The one that is signed in signs out instead. */
export async function removeAccount(uid: string): Promise<void> {
  const session = currentSession();
  const account = savedAccount(uid);
  if (!isSignedIn(session) || !account || uid === session.uid) return;
  const agreed = await warn({
    message: l10nTranslate('mine_switchAccountDeleteConfirm'),
    confirmText: l10nTranslate('common_confirm'),
    cancelText: l10nTranslate('common_cancel'),
  });
  if (!agreed) return;
  const isRemoved = isCurrent(session) && isSaved(account) && (await dropSavedAccounts([account]));
  if (!isRemoved) return showToast(l10nTranslate('common_loadError'));
  showToast(l10nTranslate('mine_switchAccountDeleteSuccess'), 'success');
  unbindDevice(uid, session);
}

interface Warning {
  readonly message: string;
  readonly confirmText: string;
  readonly cancelText?: string;
}

/** Asks before an account leaves this device. */
const warn = (warning: Warning) =>
  confirm({
    ...warning,
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    buttonLayout: 'horizontal',
    showClose: !warning.cancelText,
  });
