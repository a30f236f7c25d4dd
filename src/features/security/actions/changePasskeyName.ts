/*
 * Lets the user edit the name of a passkey, sends it and shows the outcome as a toast.
 */
import { responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { editText } from '@/ui-kit/TextEditSheet/editText';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type Passkey, renamePasskey } from '../queries/passkeys';

/** Answers whether the passkey has another name now. */
export async function changePasskeyName(passkey: Passkey): Promise<boolean> {
  const title = l10nTranslate('mine_passkeyRenameTitle');
  // A missing result and a blank text both end in false below, without a request or a toast.
  const name = (await editText({ title, text: passkey.name ?? '' }))?.trim();
  if (!name) return false;
  const renamed = await whileLoading(renamePasskey(passkey, name));
  showToast(responseIsSuccess(renamed) ? l10nTranslate('mine_changeSuccess') : renamed.msg);
  return responseIsSuccess(renamed);
}
