import { buildSecurityInfo, deviceTime } from '@/data/security';
import { l10nTranslate } from '@/texts';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { protectionLookUp } from '../changes/protection.lookUp';
import { verifyByCodes } from '../changes/verifications';
import type { AuthenticatorKey } from './storedAuthenticatorKey';

/**
 * `key` of all actions that change the authenticator, so that only one of them is pending at a
 * time. Otherwise users could rely on an authenticator that isn't linked, and be locked out.
 */
export const AUTHENTICATOR_ACTION_KEY = 'authenticator';

/** Links the first authenticator of an account. Returns whether that succeeded. */
export const bindAuthenticator = ({ googleKey }: AuthenticatorKey): Promise<boolean> =>
  changeSecuritySetting(
    {
      key: AUTHENTICATOR_ACTION_KEY,
      path: '/spot/api/user/google_verify',
      body: { googleKey },
      lookUp: protectionLookUp({ hasAuthenticator: true, shown: 'mine_secureBindingGa' }),
      verification: verifyByCodes(
        [{ type: 'password' }, { type: 'google' }],
        ({ password = '', googleCode = '' }) => ({
          googleCode,
          loginPwd: password,
          uaTime: deviceTime(),
          securityInfo: buildSecurityInfo(),
        }),
      ),
    },
    { placed: l10nTranslate('security_authenticatorLinked') },
  );
