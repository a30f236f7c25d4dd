/*
 * Asks for the email address or phone number and the password of an existing account, then links
 * the pending third-party identity to it. The typed values live in this component's state and go
 * to `linkAccount` together with the token. A successful link ends in `finishSignIn`, as a normal
 * sign-in does.
 */
import { useState } from 'react';
import type { ThirdPartyService } from '@/data/auth';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';
import { emptyAccount, isComplete } from '../account/Account';
import { AccountFields } from '../account/AccountFields';
import { FormPage, PageTitle } from '../frame/FormPage';
import { finishSignIn } from '../signIn/finishSignIn';
import { linkAccount } from '../thirdParty/linkAccount';

interface LinkAccountScreenProps {
  readonly pendingToken: string;
  readonly thirdAuthType: ThirdPartyService;
}

/**
 * Preselected so that the phone number tab starts with a dial code.
 */
const DEFAULT_DIAL_CODE = '+1';

/** Links the user's Google, Telegram or Apple account to their exchange account. */
export function LinkAccountScreen({ pendingToken, thirdAuthType }: LinkAccountScreenProps) {
  const t = useText();
  const [account, setAccount] = useState({ ...emptyAccount(), countryCode: DEFAULT_DIAL_CODE });
  const [password, setPassword] = useState('');
  const { isBusy, run } = useBusy();

  async function link() {
    // `linkAccount` takes the route's `thirdAuthType` under the name `service`.
    const identity = { service: thirdAuthType, pendingToken };
    // A falsy result leaves the page open with its entries, so the user can correct them and try
    // again.
    if (await linkAccount(identity, account, password)) finishSignIn();
  }

  return (
    <FormPage
      footer={
        <Button
          label={t('authentication_nextStep')}
          disabled={!isComplete(account) || password === ''}
          loading={isBusy}
          onClick={() => run(link)}
        />
      }
    >
      <PageTitle title={t('authentication_enterYourAccount')} />
      <AccountFields
        account={account}
        onChange={setAccount}
        onTabChange={(accountType) => {
          const { countryCode } = account;
          // Switching tabs drops the typed name but keeps the dial code. With '+44' chosen, it is
          // still '+44' after going to the email tab and back.
          setAccount({ ...emptyAccount(accountType), countryCode });
          setPassword('');
        }}
      />
      <div className="mt-3">
        <PasswordField
          size="extraLarge"
          name="password"
          autoComplete="current-password"
          label={t('authentication_passwordHint')}
          placeholder={t('authentication_passwordHint')}
          value={password}
          onChange={setPassword}
        />
      </div>
    </FormPage>
  );
}
