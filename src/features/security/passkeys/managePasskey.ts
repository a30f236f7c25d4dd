import { type ApiResult, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { editText } from '@/ui-kit/TextEditSheet/editText';
import { showToast } from '@/ui-kit/Toast/showToast';
import { makePasskey } from '@/views/security/passkeys';
import { changeWithOneProof } from '../changes/changeWithOneProof';
import { fetchPasskeys, type Passkey, renamePasskey } from '../queries';

/** Each answers whether the list has changed. */
export async function changePasskeyName(passkey: Passkey): Promise<boolean> {
  const name = await editText({
    title: l10nTranslate('mine_passkeyRenameTitle'),
    placeholder: l10nTranslate('mine_passkeyRenameHint'),
    text: passkey.name ?? '',
    async save(typed) {
      const renamed = await renamePasskey(passkey, typed.trim());
      showToast(responseIsSuccess(renamed) ? l10nTranslate('mine_changeSuccess') : renamed.msg);
      return responseIsSuccess(renamed);
    },
  });
  return name !== undefined;
}

const isKnown = async (wanted: (passkey: Passkey) => boolean) =>
  (await fetchPasskeys()).some(wanted);

/** It will open the account by itself: the user proves first that the account is theirs. */
export async function addPasskey(): Promise<boolean> {
  const made: ApiResult<{ readonly id: string }> = await makePasskey();
  const credential = made.data;
  if (!credential) {
    showToast(made.msg || l10nTranslate('mine_systemError'));
    return false;
  }
  return changeWithOneProof({
    path: '/spot/api/passkey/submitRegister',
    body: { credential },
    isDone: () => isKnown(({ credentialId }) => credentialId === credential.id),
  });
}

export async function removePasskey({ id }: Passkey): Promise<boolean> {
  const agreed = await confirm({
    title: l10nTranslate('mine_passkeyConfirmDeleteTitle'),
    message: l10nTranslate('mine_passkeyConfirmDeleteDesc'),
    confirmText: l10nTranslate('mine_passkeyConfirmDeleteContinue'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
  });
  if (!agreed) return false;
  const isGone = await changeWithOneProof({
    path: '/spot/api/passkey/delete',
    body: { id },
    isDone: async () => !(await isKnown((passkey) => passkey.id === id)),
  });
  if (isGone) showToast(l10nTranslate('mine_userDeleteAvatarSuccess'));
  return isGone;
}
