import { securityInfo, uaTime } from '@/data/security';
import { l10nTranslate } from '@/texts';
import { changeProtection } from '../changes/changeProtection';
import { proveByCodes } from '../changes/proofs';
import { findProtection } from '../changes/protection.lookUp';
import type { AuthenticatorKey } from './keptKey';

/** All that changes the authenticator waits for each other: who relied on the wrong key would be locked out. */
export const AUTHENTICATOR = 'authenticator';

/** The first one of an account. Answers whether it holds now. */
export const bindAuthenticator = ({ googleKey }: AuthenticatorKey): Promise<boolean> =>
  changeProtection(
    {
      key: AUTHENTICATOR,
      path: '/spot/api/user/google_verify',
      body: { googleKey },
      find: findProtection({ hasAuthenticator: true, shown: 'mine_secureBindingGa' }),
      proof: proveByCodes(
        [{ type: 'password' }, { type: 'google' }],
        ({ password = '', googleCode = '' }) => ({
          googleCode,
          loginPwd: password,
          uaTime: uaTime(),
          securityInfo: securityInfo(),
        }),
      ),
    },
    { placed: l10nTranslate('security_authenticatorLinked') },
  );
