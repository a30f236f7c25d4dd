import { useVerificationMethods } from '@/data/security';
import { useText } from '@/texts';
import { ChangePage, type RequestedCode } from '../changes/ChangePage';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { CODE_PURPOSES } from '../changes/codePurposes';
import { ownPhoneCodeAfterCaptcha } from '../changes/codeRequests';
import { protectionLookUp } from '../changes/protection.lookUp';
import { verifyByCaptcha } from '../changes/verifications';

/** Page for turning off verification codes by phone. The number stays linked. */
export function PhoneCloseScreen() {
  const t = useText();
  const title = 'mine_closePhoneVerifyCode';
  const { mobile, hasAuthenticator } = useVerificationMethods();
  const rows: RequestedCode[] = [
    { name: 'smsValidCode', ...ownPhoneCodeAfterCaptcha(mobile, CODE_PURPOSES.turnOffPhoneCodes) },
  ];
  if (hasAuthenticator) rows.push({ name: 'googleCode', type: 'google' });
  return (
    <ChangePage
      title={t(title)}
      warning={t('security_phoneOffTips')}
      rows={rows}
      submit={(codes, display) =>
        changeSecuritySetting(
          {
            key: 'no phone codes',
            path: '/spot/api/user/close_mobile_verify',
            body: { googleCode: '', ...codes, securityInfo: '' },
            lookUp: protectionLookUp({ checksMobile: false, shown: title }),
            verification: verifyByCaptcha,
          },
          display,
        )
      }
    />
  );
}
