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

const ask = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('POST', path, handle);

const changes = (path: string, handle: (call: SignedInCall) => unknown) => ask(path, handle);

/** Security settings of an account, and the verification that a change requires. */
export const security: SandboxFeature = {
  begin: addInitialSignIns,
  routes: [
    changes(
      '/spot/api/user/email_bind_save_v4',
      changeEmail({ new: 'emailValidCode', old: 'emailOldValidCode' }),
    ),
    changes(
      '/spot/api/user/email_update',
      changeEmail({ new: 'emailNewValidCode', old: 'emailOldValidCode' }),
    ),
    ask('/spot/api/user/opt/unused_mobile_check', verifyOldNumber),
    changes('/spot/api/geetest/v4/user/opt/mobile_bind_save', changeMobile),
    changes('/spot/api/user/close_mobile_verify', disableMobileCheck),
    changes('/spot/api/user/open_mobile_verify', enableMobileCheck),

    ask('/spot/api/user/toopen_google_authenticator', createAuthenticatorKey),
    ask('/spot/api/user/create_google_key', createAuthenticatorKey),
    changes('/spot/api/user/google_verify', bindFirstAuthenticator),
    changes('/spot/api/user/reset_google_verify', changeAuthenticator),
    changes('/spot/api/user/close_google_verify', removeAuthenticator),

    changes('/spot/api/user/password_update', changePassword),

    ask('/customer/api/user/bind/account', linkedAccounts),
    ask('/customer/api/user/verify/type', acceptedVerifications),
    changes('/customer/api/user/third/account/bind', linkAccount),
    changes('/customer/api/user/third/account/unbind', unlinkAccount),

    changes('/web/api/v1/withdraw/config/fast_withdraw', saveQuickWithdrawal),

    ask('/spot/api/security/login_history', signInHistory),
    ask('/spot/api/cancellation/verification', checkDeletion),
    changes('/spot/api/user/deleteAccount', deleteAccount),
  ],
};
