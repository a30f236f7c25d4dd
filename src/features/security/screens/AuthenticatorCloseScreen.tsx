import { useProtection } from '@/data/security';
import { useText } from '@/texts';
import { ChangePage, type CodeRow } from '../changes/ChangePage';
import { sendAfterCaptcha } from '../changes/codeRequests';
import { isProtectedBy } from '../changes/isProtectedBy';
import { sendGuardedChange } from '../changes/sendGuardedChange';

export function AuthenticatorCloseScreen() {
  const t = useText();
  const { mobile } = useProtection();
  const rows: CodeRow[] = [];
  if (mobile) {
    rows.push({
      name: 'smsValidCode',
      type: 'mobile',
      account: mobile,
      sendCode: () => sendAfterCaptcha({ operationType: '26', securityInfo: '' }),
    });
  }
  rows.push({ name: 'googleCode', type: 'google' });
  return (
    <ChangePage
      title={t('mine_closeGoogleVerifyCode')}
      warning={t('security_authenticatorTips')}
      rows={rows}
      submit={(codes, refuse) =>
        sendGuardedChange({
          path: '/spot/api/user/close_google_verify',
          body: { smsValidCode: '', ...codes, securityInfo: '' },
          isDone: isProtectedBy(({ hasAuthenticator }) => !hasAuthenticator),
          onRefused: refuse,
        })
      }
    />
  );
}
