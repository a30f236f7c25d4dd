import type { UserInfo } from '@/session';

const ON = 1;

/** Verification methods of an account. */
export interface VerificationMethods {
  /** `email` and `mobile` are null if not linked. */
  readonly email: string | null;
  readonly mobile: string | null;
  readonly hasAuthenticator: boolean;
  readonly hasPasskey: boolean;
  /** Whether security checks ask for a code that is sent to the phone. */
  readonly checksMobile: boolean;
}

/**
 * The exchange sends "0" if there is no phone number. The user would wait forever for a code sent
 * there.
 */
export const verificationMethodsOf = (user: UserInfo | null): VerificationMethods => ({
  email: user?.email || null,
  mobile: user?.mobileNumber && user.mobileNumber !== '0' ? user.mobileNumber : null,
  hasAuthenticator: user?.googleStatus === ON,
  hasPasskey: user?.passkeyStatus === ON,
  checksMobile: user?.isOpenMobileCheck === ON,
});

export type SecurityLevel = 'low' | 'middle' | 'high';

/** Email address and phone number don't raise the level, because both can be taken over. */
export function securityLevelOf({
  hasPasskey,
  hasAuthenticator,
}: VerificationMethods): SecurityLevel {
  if (hasPasskey) return 'high';
  return hasAuthenticator ? 'middle' : 'low';
}
