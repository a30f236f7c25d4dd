import { l10nTranslate } from '@/texts';
import { prompts } from './prompts';
import { dropSavedAccounts, isSaved, savedAccount } from './savedAccounts';
import { currentSession, isCurrent, isSignedIn } from './session';
import { unbindDevice } from './unbindDevice';

/** Takes an account off the list, after a question. The one that is signed in signs out instead. */
export async function removeAccount(uid: string): Promise<void> {
  const session = currentSession();
  const account = savedAccount(uid);
  if (!isSignedIn(session) || !account || uid === session.uid) return;
  const agreed = await prompts().showDialog({
    message: l10nTranslate('mine_switchAccountDeleteConfirm'),
    confirm: l10nTranslate('common_confirm'),
    cancel: l10nTranslate('common_cancel'),
  });
  if (!agreed) return;
  const isRemoved = isCurrent(session) && isSaved(account) && (await dropSavedAccounts([account]));
  prompts().showToast(
    l10nTranslate(isRemoved ? 'mine_switchAccountDeleteSuccess' : 'common_loadError'),
  );
  if (isRemoved) unbindDevice(uid, session);
}
