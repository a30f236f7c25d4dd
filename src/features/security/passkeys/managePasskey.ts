import { responseIsSuccess } from '@/net/http';
import { currentSession, refreshSignedInUser, type UserInfo } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { editText } from '@/ui-kit/TextEditSheet/editText';
import { showToast } from '@/ui-kit/Toast/showToast';
import { askForPasskey } from '@/views/passkeys';
import { type VerificationItem, verifySecurity } from '@/views/verification';
import { deletePasskey, type Passkey, renamePasskey } from '../queries';

/** Answers whether the passkey has another name now. */
export async function changePasskeyName(passkey: Passkey): Promise<boolean> {
  const title = l10nTranslate('mine_passkeyRenameTitle');
  const name = (await editText({ title, text: passkey.name ?? '' }))?.trim();
  if (!name) return false;
  const renamed = await whileLoading(renamePasskey(passkey, name));
  showToast(responseIsSuccess(renamed) ? l10nTranslate('mine_changeSuccess') : renamed.msg);
  return responseIsSuccess(renamed);
}

const DELETION = '50';

/** One code is enough: that of the strongest factor that the account has. */
function factorOf(user: UserInfo | null): VerificationItem {
  if (user?.googleStatus === 1) return { type: 'google' };
  return user?.email
    ? { type: 'email', account: user.email, operationType: DELETION }
    : { type: 'mobile', account: user?.mobileNumber, operationType: DELETION };
}

async function deleteWithProof(passkey: Passkey): Promise<boolean> {
  const proof = await askForPasskey(null, l10nTranslate('mine_passkeyOtherAuthMethod'));
  if (proof === null) return false;
  if (proof === 'otherWay') {
    const passed = await verifySecurity({
      items: [factorOf(currentSession().user)],
      submit: (codes) => deletePasskey(passkey, { ...codes, validateType: 1 }),
    });
    return passed !== null;
  }
  const { token } = proof;
  const deleted = await whileLoading(deletePasskey(passkey, { token, validateType: 2 }));
  if (!responseIsSuccess(deleted)) showToast(deleted.msg);
  return responseIsSuccess(deleted);
}

/** Asks, lets the user prove who they are, and answers whether the passkey is gone. */
export async function removePasskey(passkey: Passkey): Promise<boolean> {
  const agreed = await confirm({
    title: l10nTranslate('mine_passkeyConfirmDeleteTitle'),
    message: l10nTranslate('mine_passkeyConfirmDeleteDesc'),
    confirmText: l10nTranslate('mine_passkeyConfirmDeleteContinue'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
  });
  if (!agreed || !(await deleteWithProof(passkey))) return false;
  showToast(l10nTranslate('mine_userDeleteAvatarSuccess'));
  void refreshSignedInUser();
  return true;
}
