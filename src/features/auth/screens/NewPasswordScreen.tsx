/*
 * Last step of a password reset: takes a new password twice and sends it with the token from the
 * verification. The two entries are compared when the user submits, before any request. The
 * outcome of the request then decides whether to go back to the sign-in page or stay here for
 * another attempt.
 */
import { useState } from 'react';
import { checkNewPassword } from '@/data/auth';
import { anything } from '@/lib/read';
import { popBackTo } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { NewPasswordField } from '@/views/auth';
import { sendAndShowOutcome } from '@/views/sending';
import { passwordResetLookUp } from '../account.lookUp';
import { FormPage } from '../frame/FormPage';

interface NewPasswordScreenProps {
  /** Token of the password reset, for which the user has been verified. */
  readonly token: string;
  /** Email address or phone number of the account. */
  readonly account: string;
}

/**
 * The button needs a password that passes `checkNewPassword` and a non-empty repetition, but it
 * doesn't require the two to match. `save` checks that.
 */
export function NewPasswordScreen({ token, account }: NewPasswordScreenProps) {
  const t = useText();
  const [password, setPassword] = useState('');
  const [repeated, setRepeated] = useState('');
  // Set on submit rather than derived while typing, since a half-typed repetition would differ
  // from the password at almost every keystroke.
  const [differs, setDiffers] = useState(false);

  async function save() {
    if (repeated !== password) {
      setDiffers(true);
      return;
    }
    // Created before the request, because the user may leave the page while waiting for the
    // response.
    const isStillHere = createStillHereCheck();
    // The key contains the account, so resets of two different accounts have different keys.
    const outcome = await sendAndShowOutcome(
      {
        key: `passwordReset ${account}`,
        path: '/spot/api/user/reset_password_step_three',
        body: { token, loginPword: password },
        read: anything,
        lookUp: passwordResetLookUp({ account }),
        // Each reset requires a new verification, so it needn't wait for the outcome of an earlier
        // one.
        mayRepeat: true,
        needsResponse: true,
      },
      {
        placed: t('authentication_passwordChangeSuccess'),
      },
    );
    // If the outcome is unknown, signing in shows which password is valid.
    const isFinished = outcome?.kind === 'placed' || outcome?.kind === 'unknown';
    // With any other outcome, or none, the page and both entries stay. If the user has already
    // left, going back to '/login' would pull them away from wherever they are now.
    if (isFinished && isStillHere()) popBackTo('/login');
  }

  return (
    <FormPage
      bar={<NavigationBar title={t('authentication_resetPwd')} />}
      footer={
        <Button
          label={t('authentication_submit')}
          disabled={!checkNewPassword(password).valid || repeated === ''}
          onClick={save}
        />
      }
    >
      <div className="space-y-4 pt-3">
        <TipsBar>{t('authentication_resetPwdSecurityTip')}</TipsBar>
        <NewPasswordField
          label={t('authentication_loginPwd')}
          value={password}
          onChange={setPassword}
        />
        <PasswordField
          size="extraLarge"
          autoComplete="new-password"
          label={t('authentication_confirmPwd')}
          placeholder={t('authentication_confirmPwd')}
          value={repeated}
          onChange={(typed) => {
            setRepeated(typed);
            // The mismatch message refers to the submitted repetition, so it goes away as soon as
            // that is edited.
            setDiffers(false);
          }}
          error={differs ? t('authentication_passwordNotMatch') : undefined}
        />
      </div>
    </FormPage>
  );
}
