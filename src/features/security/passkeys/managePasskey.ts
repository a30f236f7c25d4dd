import { formatDate, parseDateTime } from '@/lib/dates';
import { anything, toNumericId } from '@/lib/read';
import { type ApiResult, failureMessageOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { editText } from '@/ui-kit/TextEditSheet/editText';
import { showToast } from '@/ui-kit/Toast/showToast';
import { createPasskeyCredential } from '@/views/security/passkeys';
import { sendAndShowOutcome } from '@/views/sending';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { verifyByOneFactor } from '../changes/verifications';
import { passkeyLookUp } from './passkey.lookUp';
import type { Passkey } from './passkeysQuery';

async function rename({ id }: Passkey, name: string): Promise<boolean> {
  const outcome = await sendAndShowOutcome(
    {
      key: `passkey ${id}`,
      path: '/spot/api/passkey/updateName',
      body: { id: toNumericId(id), name },
      read: anything,
      lookUp: passkeyLookUp({ id, name }),
    },
    { placed: l10nTranslate('mine_changeSuccess') },
  );
  return outcome?.kind === 'placed';
}

/**
 * Lets the user rename a passkey. Returns whether the list has changed, like the functions below.
 */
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
  // The user can close the sheet while a request is in flight.
  return (await Promise.all(changes)).includes(true);
}

/**
 * Creates a passkey on this device and registers it for the account. Registering requires
 * verification, as the passkey alone will be enough to sign in.
 */
export async function addPasskey(): Promise<boolean> {
  const response: ApiResult<{ readonly id: string }> = await createPasskeyCredential();
  const credential = response.data;
  if (!credential) {
    showToast(failureMessageOf(response, l10nTranslate('mine_systemError')));
    return false;
  }
  return changeSecuritySetting({
    key: `new passkey ${credential.id}`,
    path: '/spot/api/passkey/submitRegister',
    body: { credential },
    lookUp: passkeyLookUp({ credentialId: credential.id }),
    verification: verifyByOneFactor,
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
  return changeSecuritySetting(
    {
      key: `no passkey ${id}`,
      path: '/spot/api/passkey/delete',
      body: { id: toNumericId(id) },
      lookUp: passkeyLookUp({ id, isGone: true, shown: name ?? formatDate(parseDateTime(ctime)) }),
      verification: verifyByOneFactor,
    },
    { placed: l10nTranslate('mine_userDeleteAvatarSuccess') },
  );
}
