import { securityInfo, uaTime } from '@/data/security';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { changeWithCodes } from '../changes/changeWithCodes';
import { isProtectedBy } from '../changes/isProtectedBy';
import type { AuthenticatorKey } from './authenticatorKey';

/** The first one of an account. Answers whether it holds now. */
export async function bindAuthenticator({ googleKey }: AuthenticatorKey): Promise<boolean> {
  const isBound = await changeWithCodes(
    [{ type: 'password' }, { type: 'google' }],
    ({ password = '', googleCode = '' }) => ({
      path: '/spot/api/user/google_verify',
      body: {
        googleKey,
        googleCode,
        loginPwd: password,
        uaTime: uaTime(),
        securityInfo: securityInfo(),
      },
      isDone: isProtectedBy(({ hasAuthenticator }) => hasAuthenticator),
    }),
  );
  if (isBound) showToast(l10nTranslate('security_authenticatorLinked'), 'success');
  return isBound;
}
