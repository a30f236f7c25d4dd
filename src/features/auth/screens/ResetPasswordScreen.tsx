/*
 * First step of a password reset. The account is prefilled from the route parameters and can be
 * edited. `beginPasswordReset` then verifies the user and yields a token, which the next page
 * needs along with the login name. Without a token the user stays here.
 */
import { useState } from 'react';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { type Account, emptyAccount, isComplete, loginNameOf } from '../account/Account';
import { AccountFields } from '../account/AccountFields';
import { useDialCodeDetection } from '../account/accountHooks';
import { FormPage } from '../frame/FormPage';
import { beginPasswordReset } from '../signIn/beginPasswordReset';

interface ResetPasswordScreenProps {
  /** Email address or phone number to fill in. Can be empty. */
  readonly prefillAccount: string;
  /**
   * Null if the caller doesn't know the type. It is then inferred from `prefillAccount`.
   */
  readonly accountType: Account['accountType'] | null;
  readonly countryCode: string;
}

/**
 * Turns loose route parameters into an `Account`. An explicit type wins; otherwise an empty name
 * or one with '@' counts as an email address, and anything else as a phone number. For example,
 * '555-010 1234' with null and '44' becomes the mobile number '5550101234' with the dial code
 * '+44'.
 */
function toPrefilledAccount({
  prefillAccount,
  accountType,
  countryCode,
}: ResetPasswordScreenProps) {
  const name = prefillAccount.trim();
  const type = accountType ?? (name === '' || name.includes('@') ? 'email' : 'mobile');
  if (type === 'email') return { ...emptyAccount('email'), email: name };
  const dialCode = countryCode.trim();
  // Spaces and hyphens are removed from the number, and a dial code without '+' gets one. An empty
  // dial code stays empty rather than becoming '+', which lets the detection below fill it in.
  return {
    ...emptyAccount('mobile'),
    mobile: name.replace(/[\s-]/g, ''),
    countryCode: dialCode && !dialCode.startsWith('+') ? `+${dialCode}` : dialCode,
  };
}

/** First step of a password reset: the user enters their account and verifies that it is theirs. */
export function ResetPasswordScreen(props: ResetPasswordScreenProps) {
  const t = useText();
  // The initializer function runs for the first render only, so later renders don't overwrite what
  // the user has typed.
  const [account, setAccount] = useState<Account>(() => toPrefilledAccount(props));
  const { isBusy, run } = useBusy();
  useDialCodeDetection((countryCode) => {
    // Detection may finish after the user has typed or picked something. The updater therefore
    // works on the current account and fills in the dial code only if there is none.
    setAccount((current) => (current.countryCode ? current : { ...current, countryCode }));
  });

  async function verifyAndContinue() {
    // Must come before the wait: verification takes a while, and a user who has left meanwhile
    // shouldn't have the next page opened on top of another one.
    const isStillHere = createStillHereCheck();
    const token = await beginPasswordReset(account);
    if (token === null || !isStillHere()) return;
    void push('/resetNewPassword', { token, account: loginNameOf(account) });
  }

  return (
    <FormPage
      bar={<NavigationBar title={t('authentication_resetPwd')} />}
      footer={
        <Button
          label={t('authentication_nextStep')}
          disabled={!isComplete(account)}
          loading={isBusy}
          onClick={() => run(verifyAndContinue)}
        />
      }
    >
      <div className="space-y-3 pt-3">
        <TipsBar>{t('authentication_resetPwdSecurityTip')}</TipsBar>
        <div>
          <AccountFields
            reportsWrongFormat
            account={account}
            onChange={setAccount}
            onTabChange={(type) =>
              setAccount({ ...emptyAccount(type), countryCode: account.countryCode })
            }
          />
        </div>
      </div>
    </FormPage>
  );
}
