/*
 * Registers an account tied to a pending third-party identity, with a password and an optional
 * invitation code. It has two forms: with a confirmed email address it shows that as plain text,
 * without one it asks for it. Either way the address is held in the `email` state, which is what
 * `registerLinkedAccount` receives. After a success it leaves the sign-in flow altogether, down to
 * the page before '/login'.
 */
import { useState } from 'react';
import type { ThirdPartyService } from '@/data/auth';
import { checkEmail, checkNewPassword } from '@/data/auth';
import { returnToPageBefore } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { EmailField } from '@/ui-kit/EmailField/EmailField';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { useErrorAfterTyping } from '@/ui-kit/hooks/useErrorAfterTyping';
import { NewPasswordField } from '@/views/auth';
import { FormPage, PageTitle } from '../frame/FormPage';
import { InvitationCodeField } from '../registration/InvitationCodeField';
import { registerLinkedAccount } from '../thirdParty/linkAccount';

interface RegisterLinkedScreenProps {
  /**
   * Identifies the third-party sign-in that is waiting for an account. It is handed on unchanged.
   */
  readonly pendingToken: string;
  readonly thirdAuthType: ThirdPartyService;
  /** Email address confirmed by the other service. If missing, the user types one. */
  readonly email?: string;
}

/** Creates an exchange account for a user of Google, Telegram or Apple. */
export function RegisterLinkedScreen({
  pendingToken,
  thirdAuthType,
  email: confirmedEmail,
}: RegisterLinkedScreenProps) {
  const t = useText();
  // A confirmed address is the initial value and has no input that could change it.
  const [email, setEmail] = useState(confirmedEmail ?? '');
  const [password, setPassword] = useState('');
  const [invitationCode, setInvitationCode] = useState('');
  const { isBusy, run } = useBusy();
  // An empty field isn't reported as invalid, so no error shows before the user types. The button
  // stays disabled for it all the same, because `checkEmail` has to pass there.
  const isInvalid = email !== '' && !checkEmail(email).valid;
  // Gets the current error and the typed text, so that the message can wait until typing pauses or
  // ends instead of showing for every unfinished address.
  const emailError = useErrorAfterTyping(
    isInvalid ? t('authentication_enterValidEmail') : '',
    email,
  );

  async function register() {
    const identity = { service: thirdAuthType, pendingToken };
    // An empty invitation code is sent as null, meaning none.
    const registered = await registerLinkedAccount(
      identity,
      email,
      password,
      invitationCode || null,
    );
    // Returning past '/login' also removes the linking pages opened above it. If the registration
    // fails, the page stays with its entries.
    if (registered) returnToPageBefore('/login');
  }

  return (
    <FormPage
      footer={
        <Button
          label={t('authentication_register')}
          disabled={
            !(confirmedEmail || checkEmail(email).valid) || !checkNewPassword(password).valid
          }
          loading={isBusy}
          onClick={() => run(register)}
        />
      }
    >
      {confirmedEmail ? (
        <>
          <PageTitle
            title={t('authentication_registerPwdPlaceholder')}
            description={t('authentication_passwordRegister')}
          />
          <p className="mb-4 break-all text-14">
            {t('authentication_emailAddress')}
            {confirmedEmail}
          </p>
        </>
      ) : (
        <>
          <PageTitle
            title={t('authentication_addEmailLogin')}
            description={t('authentication_addEmailLoginDescription')}
          />
          <EmailField
            size="extraLarge"
            autoComplete="username"
            label={t('authentication_email')}
            placeholder={t('authentication_enterEmail')}
            value={email}
            onChange={(typed) => setEmail(typed.trim())}
            error={emailError}
            className="mb-4"
          />
        </>
      )}
      <NewPasswordField
        label={t('authentication_registerPwdPlaceholder')}
        value={password}
        onChange={setPassword}
      />
      <div className="mt-3">
        <InvitationCodeField value={invitationCode} onChange={setInvitationCode} />
      </div>
    </FormPage>
  );
}
