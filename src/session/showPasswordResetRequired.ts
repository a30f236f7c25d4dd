import { record, textOrEmpty } from '@/lib/read';
import { currentLocation, push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { forgetLeakedAccounts } from './forgetLeakedAccounts';
import { signInForm } from './loginPrefill';

const readData = record({
  account: textOrEmpty,
  accountType: textOrEmpty,
  countryCode: textOrEmpty,
});

const typedAccount = () => {
  const { email, mobile } = signInForm.getState();
  return { account: email || mobile, accountType: '', countryCode: '' };
};

let isPromptOpen = false;

/**
 * Called when the exchange has found the password of an account in a list of leaked ones. Removes
 * the saved accounts with that name, as they can't be used any more, and asks the user to set a new
 * password. Shows one prompt at a time.
 */
export async function showPasswordResetRequired(data: Record<string, unknown> | null) {
  const named = readData(data ?? {});
  const leaked = named.account ? named : typedAccount();
  forgetLeakedAccounts(leaked);
  if (isPromptOpen || !currentLocation()) return;
  isPromptOpen = true;
  const agreed = await confirm({
    message: l10nTranslate('authentication_pwdResetRequiredTip'),
    confirmText: l10nTranslate('authentication_pwdResetRequiredAction'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
    closesOnTapOutside: false,
    aboveAllPages: true,
  });
  isPromptOpen = false;
  if (!agreed) return;
  const { account, accountType, countryCode } = leaked;
  push('/resetPassword', {
    prefillAccount: account,
    accountType: accountType === 'email' || accountType === 'mobile' ? accountType : null,
    countryCode,
  });
}
