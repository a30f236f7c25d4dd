import { useState } from 'react';
import { checkEmail } from '@/data/auth';
import { deviceTime, useVerificationMethods } from '@/data/security';
import { failure } from '@/net/http';
import { useText } from '@/texts';
import { EmailField } from '@/ui-kit/EmailField/EmailField';
import { useErrorAfterTyping } from '@/ui-kit/hooks/useErrorAfterTyping';
import { sendVerificationCode, type VerificationItem } from '@/views/security/verification';
import { ChangePage, type RequestedCode } from '../changes/ChangePage';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { ownContactCode } from '../changes/codeRequests';
import { protectionLookUp } from '../changes/protection.lookUp';

/**
 * Page for linking the first e-mail address, or replacing it. The new address must be confirmed
 * with a code of its own.
 */
export function EmailChangeScreen() {
  const t = useText();
  const { email: old, mobile, hasAuthenticator } = useVerificationMethods();
  const title = old ? 'mine_secureModifyEmail' : 'mine_secureBindingEmail';
  const [email, setEmail] = useState('');
  const [isChoosing, setChoosing] = useState(false);
  const { valid, message } = checkEmail(email);
  const error = useErrorAfterTyping(isChoosing ? '' : message, email);

  /** Shows what is wrong with an invalid new address, instead of sending a code. */
  const whenValid = ({ sendCode, ...item }: VerificationItem): VerificationItem => ({
    ...item,
    sendCode: async () =>
      valid && sendCode ? sendCode() : failure('-1', message || t('mine_secureInputNewEmail')),
  });

  const rows: RequestedCode[] = [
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
            uaTime: deviceTime(),
            securityInfo: '',
          }),
      }),
    },
  ];
  if (old) {
    rows.push({
      name: 'emailOldValidCode',
      title: t('security_oldEmailCode'),
      ...whenValid(ownContactCode('email', old, '15')),
    });
  }
  if (mobile) {
    rows.push({ name: 'smsValidCode', ...whenValid(ownContactCode('mobile', mobile, '15')) });
  }
  if (hasAuthenticator) rows.push({ name: 'googleCode', type: 'google' });

  return (
    <ChangePage
      title={t(title)}
      warning={t('mine_secureModifyEmailTips')}
      rows={rows}
      isFilled={valid}
      submit={(codes, words) =>
        changeSecuritySetting(
          {
            key: 'email',
            path: old ? '/spot/api/user/email_update' : '/spot/api/user/email_bind_save_v4',
            body: {
              smsValidCode: '',
              googleCode: '',
              ...codes,
              email,
              uaTime: deviceTime(),
              ...(old && { securityInfo: '' }),
            },
            find: protectionLookUp({ email, before: old, shown: title }),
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
