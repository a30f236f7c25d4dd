import { securityInfo, uaTime } from '@/data/security';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { changeProtection } from '../changes/changeProtection';
import { proveByCodes } from '../changes/proofs';
import { findProtection } from '../changes/protection.lookUp';
import type { AuthenticatorKey } from './keptKey';

/** The first one of an account. Answers whether it holds now. */
export async function bindAuthenticator({ googleKey }: AuthenticatorKey): Promise<boolean> {
  const isBound = await changeProtection({
    path: '/spot/api/user/google_verify',
    body: { googleKey },
    find: findProtection({ hasAuthenticator: true }),
    proof: proveByCodes(
      [{ type: 'password' }, { type: 'google' }],
      ({ password = '', googleCode = '' }) => ({
        googleCode,
        loginPwd: password,
        uaTime: uaTime(),
        securityInfo: securityInfo(),
      }),
    ),
  });
  if (isBound) showToast(l10nTranslate('security_authenticatorLinked'), 'success');
  return isBound;
}
