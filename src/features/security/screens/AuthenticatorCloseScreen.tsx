import { useProtection } from '@/data/security';
import { useText } from '@/texts';
import { AUTHENTICATOR } from '../authenticator/bindAuthenticator';
import { ChangePage, type CodeRow } from '../changes/ChangePage';
import { changeProtection } from '../changes/changeProtection';
import { guardedCode } from '../changes/codeRequests';
import { proveByCaptcha } from '../changes/proofs';
import { findProtection } from '../changes/protection.lookUp';

export function AuthenticatorCloseScreen() {
  const t = useText();
  const title = 'mine_closeGoogleVerifyCode';
  const { mobile } = useProtection();
  const rows: CodeRow[] = [];
  if (mobile) rows.push({ name: 'smsValidCode', ...guardedCode(mobile, '26') });
  rows.push({ name: 'googleCode', type: 'google' });
  return (
    <ChangePage
      title={t(title)}
      warning={t('security_authenticatorTips')}
      rows={rows}
      submit={(codes, words) =>
        changeProtection(
          {
            key: AUTHENTICATOR,
            path: '/spot/api/user/close_google_verify',
            body: { smsValidCode: '', ...codes, securityInfo: '' },
            find: findProtection({ hasAuthenticator: false, shown: title }),
            proof: proveByCaptcha,
          },
          words,
        )
      }
    />
  );
}
