import { formatDate, parseDateTime } from '@/lib/dates';
import { anything, sentId } from '@/lib/read';
import { type ApiResult, reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { editText } from '@/ui-kit/TextEditSheet/editText';
import { showToast } from '@/ui-kit/Toast/showToast';
import { makePasskey } from '@/views/security/passkeys';
import { sendAndTell } from '@/views/sending';
import { changeProtection } from '../changes/changeProtection';
import { proveByOneFactor } from '../changes/proofs';
import type { Passkey } from '../queries';
import { findPasskey } from './passkey.lookUp';

async function rename({ id }: Passkey, name: string): Promise<boolean> {
  const outcome = await sendAndTell(
    {
      key: `passkey ${id}`,
      path: '/spot/api/passkey/updateName',
      body: { id: sentId(id), name },
      read: anything,
      find: findPasskey({ id, name }),
    },
    { placed: l10nTranslate('mine_changeSuccess') },
  );
  return outcome?.kind === 'placed';
}

/** Each answers whether the list has changed. */
export async function changePasskeyName(passkey: Passkey): Promise<boolean> {
  const changes: Promise<boolean>[] = [];
  await editText({
    title: l10nTranslate('mine_passkeyRenameTitle'),
    placeholder: l10nTranslate('mine_passkeyRenameHint'),
    text: passkey.name ?? '',
    save(typed) {
      const change = rename(passkey, typed.trim());
      changes.push(change);
      return change;
    },
  });
  // The sheet can be closed while one is still on its way.
  return (await Promise.all(changes)).includes(true);
}

/** It will open the account by itself: the user proves first that the account is theirs. */
export async function addPasskey(): Promise<boolean> {
  const made: ApiResult<{ readonly id: string }> = await makePasskey();
  const credential = made.data;
  if (!credential) {
    showToast(reasonOf(made, l10nTranslate('mine_systemError')));
    return false;
  }
  return changeProtection({
    key: `new passkey ${credential.id}`,
    path: '/spot/api/passkey/submitRegister',
    body: { credential },
    find: findPasskey({ credentialId: credential.id }),
    proof: proveByOneFactor,
  });
}

export async function removePasskey({ id, name, ctime }: Passkey): Promise<boolean> {
  const agreed = await confirm({
    title: l10nTranslate('mine_passkeyConfirmDeleteTitle'),
    message: l10nTranslate('mine_passkeyConfirmDeleteDesc'),
    confirmText: l10nTranslate('mine_passkeyConfirmDeleteContinue'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
  });
  if (!agreed) return false;
  return changeProtection(
    {
      key: `no passkey ${id}`,
      path: '/spot/api/passkey/delete',
      body: { id: sentId(id) },
      find: findPasskey({ id, isGone: true, shown: name ?? formatDate(parseDateTime(ctime)) }),
      proof: proveByOneFactor,
    },
    { placed: l10nTranslate('mine_userDeleteAvatarSuccess') },
  );
}
