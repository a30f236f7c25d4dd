import { useState } from 'react';
import { checkNewPassword } from '@/data/auth';
import { popBackTo } from '@/navigation';
import { responseIsSuccess } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { showToast } from '@/ui-kit/Toast/showToast';
import { NewPasswordField } from '@/views/auth';
import { FormPage } from '../frame/FormPage';
import { setNewPassword } from '../queries';

interface NewPasswordScreenProps {
  /** Of the reset that the user has proved to be theirs. */
  readonly token: string;
}

export function NewPasswordScreen({ token }: NewPasswordScreenProps) {
  const t = useText();
  const [password, setPassword] = useState('');
  const [repeated, setRepeated] = useState('');
  const [differs, setDiffers] = useState(false);

  async function save() {
    if (repeated !== password) {
      setDiffers(true);
      return;
    }
    const saved = await whileLoading(setNewPassword({ token, loginPword: password }));
    if (!responseIsSuccess(saved)) {
      showToast(saved.msg || t('authentication_unknownError'));
      return;
    }
    popBackTo('/login');
    showToast(t('authentication_passwordChangeSuccess'));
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
      <TipsBar>{t('authentication_resetPwdSecurityTip')}</TipsBar>
      <div className="mt-4 space-y-4">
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
