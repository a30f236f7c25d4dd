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

let isAsking = false;

/**
 * The exchange has found an account's password among leaked ones. The saved accounts with that
 * name can't be used any more, and the user is asked, once at a time, to set a new password.
 */
export async function showPasswordResetRequired(data: Record<string, unknown> | null) {
  const named = readData(data ?? {});
  const leaked = named.account ? named : typedAccount();
  forgetLeakedAccounts(leaked);
  if (isAsking || !currentLocation()) return;
  isAsking = true;
  const agreed = await confirm({
    message: l10nTranslate('authentication_pwdResetRequiredTip'),
    confirmText: l10nTranslate('authentication_pwdResetRequiredAction'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
    closesOnTapOutside: false,
    aboveAllPages: true,
  });
  isAsking = false;
  if (!agreed) return;
  const { account, accountType, countryCode } = leaked;
  push('/resetPassword', {
    prefillAccount: account,
    accountType: accountType === 'email' || accountType === 'mobile' ? accountType : null,
    countryCode,
  });
}
