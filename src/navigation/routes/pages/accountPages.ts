import { flag, integer, oneOf, optional, scalarText, text } from '@/lib/read';
import { page } from '../PageDefinition';
import { passedObject } from '../readers';

const own = { signIn: true };
/** For pages on which the user enters a code or a password. */
const secret = { ...own, undisturbed: true };

/** Profile, settings, security, identity verification and invitations. */
export const accountPages = {
  '/personal': page({}),
  '/switchAccount': page(own),
  '/userInfo': page(own),
  '/userNickEdit': page(own),
  '/userAvatar': page(own),
  '/userCarCenter': page(own),
  '/userMyVipLevelScreen': page({}),
  '/myFeeRatesScreen': page(own),
  '/personalAbout': page({}),
  '/licences': page({}),
  '/personalFeedback': page(own),
  '/personalFeedbackIssueDetails': page({ ...own, needs: { id: scalarText }, inAddress: true }),
  '/deactivateAccount': page(secret),

  '/settings': page({}),
  '/themes': page({}),
  '/settingsProxyScreen': page({}),
  '/settingsPushScreen': page({}),
  '/liveActivityDebug': page({}),
  '/overlayWindowSettings': page({}),
  '/overlayWindowSymbols': page({}),
  '/currency': page({}),

  '/inviteHome': page(own),
  '/inviteRecord': page({ ...own, takes: { initialIndex: optional(integer, 0) }, inAddress: true }),
  '/inviteRankList': page(own),
  '/inviteRebate': page(own),
  '/inviteRecordList': page(own),

  '/kycHome': page(own),
  '/kyc1InformationFill': page(own),
  '/kyc1IdPhotoFill': page(own),

  '/securityHome': page(own),
  '/securityAppLock': page(own),
  '/securityAppLockSelectTime': page(own),
  // Opens only after the user has entered the login password. An address can't open it.
  '/securityGesturePwdSet': page({ ...secret, needs: { isProven: flag } }),
  '/securityAppLockVerify': page({
    transition: 'slideUp',
    undisturbed: true,
    staysOnTop: true,
    /** User ID of the previous account, if the user has just switched accounts. */
    takes: { cameFrom: optional(text) },
  }),
  '/googleVerification': page(own),
  '/googleVerificationBind': page(secret),
  '/googleVerificationBindUpdate': page({ ...secret, takes: { isChange: optional(flag, false) } }),
  '/googleVerificationClose': page(secret),
  '/googleVerificationChange': page({
    ...secret,
    needs: { binding: passedObject('authenticatorBinding') },
  }),
  '/accountActivity': page(own),
  '/phoneVerification': page(own),
  '/phoneVerificationBind': page(secret),
  '/phoneVerificationUpdate': page(secret),
  '/phoneVerificationClose': page(secret),
  '/emailVerification': page(own),
  '/emailVerificationBind': page(secret),
  '/emailVerificationUpdate': page(secret),
  '/securityWithdrawalHome': page(own),
  '/securityWithdrawalSetting': page(own),
  '/passwordUpdateScreen': page(secret),
  '/antiFishingCodeSetting': page(secret),
  '/antiFishingCodeUpdate': page(secret),
  '/passkeyHomeScreen': page({
    ...own,
    takes: {
      needToVerify: optional(flag, false),
      /** Text that explains to the user what the passkey is needed for. */
      reason: optional(text, ''),
    },
    returns: oneOf('verify', 'otherWay'),
  }),
  '/thirdBind': page(own),
};
