import { useVerificationMethods } from '@/data/security';
import { useText } from '@/texts';
import { AUTHENTICATOR_ACTION_KEY } from '../authenticator/bindAuthenticator';
import { ChangePage, type RequestedCode } from '../changes/ChangePage';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { CODE_PURPOSES } from '../changes/codePurposes';
import { ownPhoneCodeAfterCaptcha } from '../changes/codeRequests';
import { protectionLookUp } from '../changes/protection.lookUp';
import { verifyByCaptcha } from '../changes/verifications';

/** Page for turning off verification by authenticator. */
export function AuthenticatorCloseScreen() {
  const t = useText();
  const title = 'mine_closeGoogleVerifyCode';
  const { mobile } = useVerificationMethods();
  const rows: RequestedCode[] = [];
  if (mobile)
    rows.push({
      name: 'smsValidCode',
      ...ownPhoneCodeAfterCaptcha(mobile, CODE_PURPOSES.turnOffAuthenticator),
    });
  rows.push({ name: 'googleCode', type: 'google' });
  return (
    <ChangePage
      title={t(title)}
      warning={t('security_authenticatorTips')}
      rows={rows}
      submit={(codes, display) =>
        changeSecuritySetting(
          {
            key: AUTHENTICATOR_ACTION_KEY,
            path: '/spot/api/user/close_google_verify',
            body: { smsValidCode: '', ...codes, securityInfo: '' },
            lookUp: protectionLookUp({ hasAuthenticator: false, shown: title }),
            verification: verifyByCaptcha,
          },
          display,
        )
      }
    />
  );
}
