import { useState } from 'react';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { type Account, addressOf, emptyAccount, isComplete } from '../account/Account';
import { AccountFields } from '../account/AccountFields';
import { useFirstDialCode } from '../account/accountHelp';
import { FormPage } from '../frame/FormPage';
import { beginPasswordReset } from '../signIn/beginPasswordReset';

interface ResetPasswordScreenProps {
  /** The account that the opener knows already. */
  readonly prefillAccount: string;
  readonly accountType: Account['accountType'] | null;
  readonly countryCode: string;
}

function prefilled({ prefillAccount, accountType, countryCode }: ResetPasswordScreenProps) {
  const name = prefillAccount.trim();
  const type = accountType ?? (name === '' || name.includes('@') ? 'email' : 'mobile');
  if (type === 'email') return { ...emptyAccount('email'), email: name };
  const dialCode = countryCode.trim();
  return {
    ...emptyAccount('mobile'),
    mobile: name.replace(/[\s-]/g, ''),
    countryCode: dialCode && !dialCode.startsWith('+') ? `+${dialCode}` : dialCode,
  };
}

/** The first step towards a new password: whose account it is, and the proof. */
export function ResetPasswordScreen(props: ResetPasswordScreenProps) {
  const t = useText();
  const [account, setAccount] = useState<Account>(() => prefilled(props));
  const { isBusy, run } = useBusy();
  useFirstDialCode((countryCode) => {
    setAccount((now) => (now.countryCode ? now : { ...now, countryCode }));
  });

  async function goOn() {
    const isHere = watchPlace();
    const token = await beginPasswordReset(account);
    if (token === null || !isHere()) return;
    void push('/resetNewPassword', { token, account: addressOf(account) });
  }

  return (
    <FormPage
      bar={<NavigationBar title={t('authentication_resetPwd')} />}
      footer={
        <Button
          label={t('authentication_nextStep')}
          disabled={!isComplete(account)}
          loading={isBusy}
          onClick={() => run(goOn)}
        />
      }
    >
      <div className="space-y-3 pt-3">
        <TipsBar>{t('authentication_resetPwdSecurityTip')}</TipsBar>
        <div>
          <AccountFields
            saysHow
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
