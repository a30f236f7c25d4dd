import { useState } from 'react';
import { checkNewPassword } from '@/data/auth';
import { deviceTime, useVerificationMethods } from '@/data/security';
import { currentSession, makePasswordVerifier, storePasswordVerifier } from '@/session';
import { useText } from '@/texts';
import { PasswordField } from '@/ui-kit/TextField/PasswordField';
import { NewPasswordField } from '@/views/auth';
import { ChangePage, type OutcomeDisplay } from '../changes/ChangePage';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { CODE_PURPOSES } from '../changes/codePurposes';
import { ownContactCode } from '../changes/codeRequests';
import { newPasswordLookUp } from '../changes/protection.lookUp';

/**
 * Opened by `openPasswordChange`, which makes sure that the user has a phone number and an
 * authenticator.
 */
export function PasswordChangeScreen() {
  const t = useText();
  const { mobile } = useVerificationMethods();
  const [oldPassword, setOldPassword] = useState('');
  const [password, setPassword] = useState('');
  const [repeated, setRepeated] = useState('');
  const differs = repeated !== '' && !password.startsWith(repeated);

  async function submit(codes: object, display: OutcomeDisplay) {
    const verifier = makePasswordVerifier(password);
    const isChanged = await changeSecuritySetting(
      {
        key: 'password',
        path: '/spot/api/user/password_update',
        body: { loginPword: oldPassword, newLoginPword: password, ...codes, uaTime: deviceTime() },
        lookUp: newPasswordLookUp({ uid: currentSession().uid }),
        endsSession: true,
      },
      display,
    );
    if (isChanged) await storePasswordVerifier(verifier);
    return isChanged;
  }

  return (
    <ChangePage
      title={t('mine_secureModifyPassword')}
      warning={t('mine_secureModifyPasswordTips')}
      rows={[
        { name: 'smsAuthCode', ...ownContactCode('mobile', mobile, CODE_PURPOSES.changePassword) },
        { name: 'googleCode', type: 'google' },
      ]}
      isFilled={oldPassword !== '' && checkNewPassword(password).valid && repeated === password}
      submit={submit}
    >
      <PasswordField
        size="extraLarge"
        autoComplete="current-password"
        label={t('mine_secureOldPassword')}
        placeholder={t('mine_secureInputOldPassword')}
        value={oldPassword}
        onChange={setOldPassword}
      />
      <NewPasswordField
        label={t('mine_secureNewPassword')}
        value={password}
        onChange={setPassword}
      />
      <PasswordField
        size="extraLarge"
        autoComplete="new-password"
        label={t('mine_secureSureInputNewPassword')}
        placeholder={t('mine_secureSureInputNewPassword2')}
        value={repeated}
        onChange={(typed) => setRepeated(typed.trim())}
        error={differs ? t('authentication_passwordNotMatch') : undefined}
      />
    </ChangePage>
  );
}
