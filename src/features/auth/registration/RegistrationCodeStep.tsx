import { useState } from 'react';
import { popBackTo, returnToPageBefore } from '@/navigation';
import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { makePasswordVerifier } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { FactorField, sendVerificationCode } from '@/views/security/verification';
import { type Account, loginNameOf } from '../account/Account';
import { PageTitle } from '../frame/FormPage';
import { signInToNewAccount } from '../signIn/finishSignIn';
import { confirmRegistration } from './confirmRegistration';

interface RegistrationCodeStepProps {
  readonly account: Account;
  readonly password: string;
  /** Token from the first step of the registration. */
  readonly token: string;
}

const REGISTRATION_OPERATION_TYPE = '1';

/**
 * Second step of the registration: verifies the email address or phone number, creates the account
 * and signs the user in.
 */
export function RegistrationCodeStep({ account, password, token }: RegistrationCodeStepProps) {
  const t = useText();
  const [passwordVerifier] = useState(() => makePasswordVerifier(password));
  const [code, setCode] = useState('');
  const [problem, setProblem] = useState('');
  const { accountType, countryCode } = account;
  const isByEmail = accountType === 'email';
  const loginName = loginNameOf(account);

  async function submit() {
    const isStillHere = createStillHereCheck();
    const response = await confirmRegistration(account, token, code);
    if (!responseIsSuccess(response)) return setProblem(failureMessageOf(response));
    // The account exists from now on. If the user has left the page, don't sign them in, only tell
    // them that they can.
    const sessionToken = isStillHere() ? response.data?.token : '';
    if (await signInToNewAccount(sessionToken, { account, passwordVerifier })) {
      returnToPageBefore('/login');
    } else if (isStillHere()) {
      popBackTo('/login');
    }
  }

  return (
    <form
      onSubmit={(event) => {
        event.preventDefault();
        void submit();
      }}
    >
      <PageTitle title={t('authentication_securityVerification')} />
      <p className="whitespace-pre-line text-14 text-secondary">
        {t('authentication_verificationCodeSent')}
      </p>
      <p dir="ltr" className="mt-1 break-all font-medium text-16">
        {loginName}
      </p>
      {isByEmail && (
        <p className="mt-2 text-12 text-tertiary">{t('authentication_registerCodeRemind')}</p>
      )}
      <div className="mt-5">
        <FactorField
          item={{
            type: accountType,
            account: loginName,
            operationType: REGISTRATION_OPERATION_TYPE,
            token,
            autoSend: true,
            showsSentToast: true,
            sendCode: () =>
              sendVerificationCode(accountType, {
                token,
                operationType: REGISTRATION_OPERATION_TYPE,
                ...(!isByEmail && { countryCode }),
              }),
          }}
          value={code}
          onChange={(typed) => {
            setCode(typed);
            setProblem('');
          }}
          error={problem}
          autoFocus
        />
      </div>
      <Button
        type="submit"
        label={t('authentication_enterApp')}
        disabled={!/^\d{6}$/.test(code)}
        className="mt-6"
      />
    </form>
  );
}
