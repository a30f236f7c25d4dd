import { useProtection } from '@/data/security';
import { useText } from '@/texts';
import { ChangePage, type CodeRow } from '../changes/ChangePage';
import { changeProtection } from '../changes/changeProtection';
import { guardedCode } from '../changes/codeRequests';
import { proveByCaptcha } from '../changes/proofs';
import { findProtection } from '../changes/protection.lookUp';

/** The number stays, but its codes are no longer asked for. */
export function PhoneCloseScreen() {
  const t = useText();
  const title = 'mine_closePhoneVerifyCode';
  const { mobile, hasAuthenticator } = useProtection();
  const rows: CodeRow[] = [{ name: 'smsValidCode', ...guardedCode(mobile, '14') }];
  if (hasAuthenticator) rows.push({ name: 'googleCode', type: 'google' });
  return (
    <ChangePage
      title={t(title)}
      warning={t('security_phoneOffTips')}
      rows={rows}
      submit={(codes, words) =>
        changeProtection(
          {
            key: 'no phone codes',
            path: '/spot/api/user/close_mobile_verify',
            body: { googleCode: '', ...codes, securityInfo: '' },
            find: findProtection({ checksMobile: false, shown: title }),
            proof: proveByCaptcha,
          },
          words,
        )
      }
    />
  );
}
