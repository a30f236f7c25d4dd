import { useState } from 'react';
import { checkNewPassword } from '@/data/auth';
import { anything } from '@/lib/read';
import { popBackTo } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { NewPasswordField } from '@/views/auth';
import { sendAndTell } from '@/views/sending';
import { findPasswordReset } from '../account.lookUp';
import { FormPage } from '../frame/FormPage';

interface NewPasswordScreenProps {
  /** Of the reset that the user has proved to be theirs. */
  readonly token: string;
  /** Whose password it is. */
  readonly account: string;
}

export function NewPasswordScreen({ token, account }: NewPasswordScreenProps) {
  const t = useText();
  const [password, setPassword] = useState('');
  const [repeated, setRepeated] = useState('');
  const [differs, setDiffers] = useState(false);

  async function save() {
    if (repeated !== password) {
      setDiffers(true);
      return;
    }
    const isHere = watchPlace();
    const outcome = await sendAndTell(
      {
        key: `passwordReset ${account}`,
        path: '/spot/api/user/reset_password_step_three',
        body: { token, loginPword: password },
        read: anything,
        find: findPasswordReset({ account }),
        // Who has proved again who they are needn't hear first what came of the last one.
        mayRepeat: true,
        needsAnswer: true,
      },
      {
        placed: t('authentication_passwordChangeSuccess'),
      },
    );
    // Where nobody knows, a sign-in tells which password holds.
    const isOver = outcome?.kind === 'placed' || outcome?.kind === 'unknown';
    if (isOver && isHere()) popBackTo('/login');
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
            setDiffers(false);
          }}
          error={differs ? t('authentication_passwordNotMatch') : undefined}
        />
      </div>
    </FormPage>
  );
}
