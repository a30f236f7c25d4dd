import { forSignedIn, type SignedInCall } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import {
  bindFirstAuthenticator,
  changeAuthenticator,
  createAuthenticatorKey,
  removeAuthenticator,
} from './authenticators';
import {
  changeEmail,
  changeMobile,
  disableMobileCheck,
  enableMobileCheck,
  verifyOldNumber,
} from './contacts';
import { checkDeletion, deleteAccount } from './deletion';
import {
  acceptedVerifications,
  linkAccount,
  linkedAccounts,
  unlinkAccount,
} from './linkedAccounts';
import { changePassword } from './password';
import { saveQuickWithdrawal } from './quickWithdrawal';
import { addInitialSignIns, signInHistory } from './signIns';

const securityRoute = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('POST', path, handle);

/** Security settings of an account. See also the features `verification` and `passkeys`. */
export const security: SandboxFeature = {
  begin: addInitialSignIns,
  routes: [
    securityRoute(
      '/spot/api/user/email_bind_save_v4',
      changeEmail({ new: 'emailValidCode', old: 'emailOldValidCode' }),
    ),
    securityRoute(
      '/spot/api/user/email_update',
      changeEmail({ new: 'emailNewValidCode', old: 'emailOldValidCode' }),
    ),
    securityRoute('/spot/api/user/opt/unused_mobile_check', verifyOldNumber),
    securityRoute('/spot/api/geetest/v4/user/opt/mobile_bind_save', changeMobile),
    securityRoute('/spot/api/user/close_mobile_verify', disableMobileCheck),
    securityRoute('/spot/api/user/open_mobile_verify', enableMobileCheck),

    securityRoute('/spot/api/user/toopen_google_authenticator', createAuthenticatorKey),
    securityRoute('/spot/api/user/create_google_key', createAuthenticatorKey),
    securityRoute('/spot/api/user/google_verify', bindFirstAuthenticator),
    securityRoute('/spot/api/user/reset_google_verify', changeAuthenticator),
    securityRoute('/spot/api/user/close_google_verify', removeAuthenticator),

    securityRoute('/spot/api/user/password_update', changePassword),

    securityRoute('/customer/api/user/bind/account', linkedAccounts),
    securityRoute('/customer/api/user/verify/type', acceptedVerifications),
    securityRoute('/customer/api/user/third/account/bind', linkAccount),
    securityRoute('/customer/api/user/third/account/unbind', unlinkAccount),

    securityRoute('/web/api/v1/withdraw/config/fast_withdraw', saveQuickWithdrawal),

    securityRoute('/spot/api/security/login_history', signInHistory),
    securityRoute('/spot/api/cancellation/verification', checkDeletion),
    securityRoute('/spot/api/user/deleteAccount', deleteAccount),
  ],
};
