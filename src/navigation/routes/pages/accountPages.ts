import { flag, integer, oneOf, optional, scalarText, text } from '@/lib/read';
import { page } from '../PageDefinition';
import { passedObject } from '../readers';

const forSignedIn = { signIn: true };
/** For pages on which the user enters a code or a password. */
const withSecretInput = { ...forSignedIn, undisturbed: true };

/** Profile, settings, security, identity verification and invitations. */
export const accountPages = {
  '/personal': page({}),
  '/switchAccount': page(forSignedIn),
  '/userInfo': page(forSignedIn),
  '/userNickEdit': page(forSignedIn),
  '/userAvatar': page(forSignedIn),
  /** The user's coupons. */
  '/userCarCenter': page(forSignedIn),
  '/userMyVipLevelScreen': page({}),
  '/myFeeRatesScreen': page(forSignedIn),
  '/personalAbout': page({}),
  '/licences': page({}),
  '/personalFeedback': page(forSignedIn),
  '/personalFeedbackIssueDetails': page({
    ...forSignedIn,
    needs: { id: scalarText },
    argumentsInUrl: true,
  }),
  '/deactivateAccount': page(withSecretInput),

  '/settings': page({}),
  '/themes': page({}),
  '/settingsProxyScreen': page({}),
  '/settingsPushScreen': page({}),
  '/liveActivityDebug': page({}),
  '/overlayWindowSettings': page({}),
  '/overlayWindowSymbols': page({}),
  '/currency': page({}),

  '/inviteHome': page(forSignedIn),
  '/inviteRecord': page({
    ...forSignedIn,
    takes: { initialIndex: optional(integer, 0) },
    argumentsInUrl: true,
  }),
  '/inviteRankList': page(forSignedIn),
  '/inviteRebate': page(forSignedIn),
  '/inviteRecordList': page(forSignedIn),

  '/kycHome': page(forSignedIn),
  '/kyc1InformationFill': page(forSignedIn),
  '/kyc1IdPhotoFill': page(forSignedIn),

  '/securityHome': page(forSignedIn),
  '/securityAppLock': page(forSignedIn),
  '/securityAppLockSelectTime': page(forSignedIn),
  // Opens only after the user has entered the login password. A URL can't open it.
  '/securityGesturePwdSet': page({ ...withSecretInput, needs: { isProven: flag } }),
  '/securityAppLockVerify': page({
    transition: 'slideUp',
    undisturbed: true,
    staysOnTop: true,
    /** User ID of the previous account, if the user has just switched accounts. */
    takes: { cameFrom: optional(text) },
  }),
  '/googleVerification': page(forSignedIn),
  '/googleVerificationBind': page(withSecretInput),
  '/googleVerificationBindUpdate': page({
    ...withSecretInput,
    takes: { isChange: optional(flag, false) },
  }),
  '/googleVerificationClose': page(withSecretInput),
  '/googleVerificationChange': page({
    ...withSecretInput,
    needs: { binding: passedObject('authenticatorBinding') },
  }),
  '/accountActivity': page(forSignedIn),
  '/phoneVerification': page(forSignedIn),
  '/phoneVerificationBind': page(withSecretInput),
  '/phoneVerificationUpdate': page(withSecretInput),
  '/phoneVerificationClose': page(withSecretInput),
  '/emailVerification': page(forSignedIn),
  '/emailVerificationBind': page(withSecretInput),
  '/emailVerificationUpdate': page(withSecretInput),
  '/securityWithdrawalHome': page(forSignedIn),
  '/securityWithdrawalSetting': page(forSignedIn),
  '/passwordUpdateScreen': page(withSecretInput),
  '/antiFishingCodeSetting': page(withSecretInput),
  '/antiFishingCodeUpdate': page(withSecretInput),
  '/passkeyHomeScreen': page({
    ...forSignedIn,
    takes: {
      needToVerify: optional(flag, false),
      /** Text that explains to the user what the passkey is needed for. */
      reason: optional(text, ''),
    },
    returns: oneOf('verify', 'otherWay'),
  }),
  /** Accounts of other providers that the user can sign in with. */
  '/thirdBind': page(forSignedIn),
};
