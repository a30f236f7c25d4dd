import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { dropSavedAccounts, isSaved, savedAccount } from './savedAccounts';
import { currentSession, isCurrent, isSignedIn } from './session';
import { unbindDevice } from './unbindDevice';
import { warn } from './warn';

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
