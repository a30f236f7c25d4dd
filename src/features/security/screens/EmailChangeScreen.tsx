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
import { CODE_PURPOSES } from '../changes/codePurposes';
import { ownContactCode } from '../changes/codeRequests';
import { protectionLookUp } from '../changes/protection.lookUp';

/**
 * Page for linking the first email address, or replacing it. The new address must be confirmed
 * with a code of its own.
 */
export function EmailChangeScreen() {
  const t = useText();
  const { email: oldEmail, mobile, hasAuthenticator } = useVerificationMethods();
  const title = oldEmail ? 'mine_secureModifyEmail' : 'mine_secureBindingEmail';
  const [email, setEmail] = useState('');
  const [hasSuggestions, setHasSuggestions] = useState(false);
  const { valid, message } = checkEmail(email);
  const error = useErrorAfterTyping(hasSuggestions ? '' : message, email);

  /** Shows what is wrong with an invalid new address, instead of sending a code. */
  const requireValidEmail = ({ sendCode, ...item }: VerificationItem): VerificationItem => ({
    ...item,
    sendCode: async () =>
      valid && sendCode ? sendCode() : failure('-1', message || t('mine_secureInputNewEmail')),
  });

  const rows: RequestedCode[] = [
    {
      name: oldEmail ? 'emailNewValidCode' : 'emailValidCode',
      title: t(oldEmail ? 'mine_secureNewEmailCode' : 'mine_secureBindingEmailCode'),
      ...requireValidEmail({
        type: 'email',
        account: valid ? email : '',
        operationType: CODE_PURPOSES.linkContact,
        sendCode: () =>
          sendVerificationCode('email', {
            email,
            // For the first address, the exchange expects a number instead of a string.
            operationType: oldEmail ? CODE_PURPOSES.linkContact : Number(CODE_PURPOSES.linkContact),
            uaTime: deviceTime(),
            securityInfo: '',
          }),
      }),
    },
  ];
  if (oldEmail) {
    rows.push({
      name: 'emailOldValidCode',
      title: t('security_oldEmailCode'),
      ...requireValidEmail(ownContactCode('email', oldEmail, CODE_PURPOSES.changeContact)),
    });
  }
  if (mobile) {
    rows.push({
      name: 'smsValidCode',
      ...requireValidEmail(ownContactCode('mobile', mobile, CODE_PURPOSES.changeContact)),
    });
  }
  if (hasAuthenticator) rows.push({ name: 'googleCode', type: 'google' });

  return (
    <ChangePage
      title={t(title)}
      warning={t('mine_secureModifyEmailTips')}
      rows={rows}
      isFilled={valid}
      submit={(codes, display) =>
        changeSecuritySetting(
          {
            key: 'email',
            path: oldEmail ? '/spot/api/user/email_update' : '/spot/api/user/email_bind_save_v4',
            body: {
              smsValidCode: '',
              googleCode: '',
              ...codes,
              email,
              uaTime: deviceTime(),
              ...(oldEmail && { securityInfo: '' }),
            },
            lookUp: protectionLookUp({ email, before: oldEmail, shown: title }),
          },
          display,
        )
      }
    >
      <EmailField
        size="extraLarge"
        label={t(oldEmail ? 'mine_secureModifyNewEmail' : 'mine_secureBindingEmailAddress')}
        placeholder={t('mine_secureInputNewEmail')}
        value={email}
        onChange={(text) => setEmail(text.trim())}
        onSuggestionsChange={setHasSuggestions}
        error={error}
      />
    </ChangePage>
  );
}
