import { useState } from 'react';
import { checkEmail } from '@/data/auth';
import { uaTime, useProtection } from '@/data/security';
import { failure } from '@/net/http';
import { useText } from '@/texts';
import { EmailField } from '@/ui-kit/EmailField/EmailField';
import { useCalmError } from '@/ui-kit/hooks/useCalmError';
import { sendVerificationCode, type VerificationItem } from '@/views/security/verification';
import { ChangePage, type CodeRow } from '../changes/ChangePage';
import { changeProtection } from '../changes/changeProtection';
import { ownCode } from '../changes/codeRequests';
import { findProtection } from '../changes/protection.lookUp';

/** The first address of an account, or a new one: it counts once its own code was right. */
export function EmailChangeScreen() {
  const t = useText();
  const { email: old, mobile, hasAuthenticator } = useProtection();
  const title = old ? 'mine_secureModifyEmail' : 'mine_secureBindingEmail';
  const [email, setEmail] = useState('');
  const [isChoosing, setChoosing] = useState(false);
  const { valid, message } = checkEmail(email);
  const error = useCalmError(isChoosing ? '' : message, email);

  /** No code is wasted on an address that can't be right. */
  const whenValid = ({ sendCode, ...item }: VerificationItem): VerificationItem => ({
    ...item,
    sendCode: async () =>
      valid && sendCode ? sendCode() : failure('-1', message || t('mine_secureInputNewEmail')),
  });

  const rows: CodeRow[] = [
    {
      name: old ? 'emailNewValidCode' : 'emailValidCode',
      title: t(old ? 'mine_secureNewEmailCode' : 'mine_secureBindingEmailCode'),
      ...whenValid({
        type: 'email',
        account: valid ? email : '',
        operationType: '2',
        sendCode: () =>
          sendVerificationCode('email', {
            email,
            operationType: old ? '2' : 2,
            uaTime: uaTime(),
            securityInfo: '',
          }),
      }),
    },
  ];
  if (old) {
    rows.push({
      name: 'emailOldValidCode',
      title: t('security_oldEmailCode'),
      ...whenValid(ownCode('email', old, '15')),
    });
  }
  if (mobile) {
    rows.push({ name: 'smsValidCode', ...whenValid(ownCode('mobile', mobile, '15')) });
  }
  if (hasAuthenticator) rows.push({ name: 'googleCode', type: 'google' });

  return (
    <ChangePage
      title={t(title)}
      warning={t('mine_secureModifyEmailTips')}
      rows={rows}
      isFilled={valid}
      submit={(codes, words) =>
        changeProtection(
          {
            key: 'email',
            path: old ? '/spot/api/user/email_update' : '/spot/api/user/email_bind_save_v4',
            body: {
              smsValidCode: '',
              googleCode: '',
              ...codes,
              email,
              uaTime: uaTime(),
              ...(old && { securityInfo: '' }),
            },
            find: findProtection({ email, before: old, shown: title }),
          },
          words,
        )
      }
    >
      <EmailField
        size="extraLarge"
        label={t(old ? 'mine_secureModifyNewEmail' : 'mine_secureBindingEmailAddress')}
        placeholder={t('mine_secureInputNewEmail')}
        value={email}
        onChange={(text) => setEmail(text.trim())}
        onSuggestionsChange={setChoosing}
        error={error}
      />
    </ChangePage>
  );
}
