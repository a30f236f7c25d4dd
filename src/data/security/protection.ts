import type { UserInfo } from '@/session';

const ON = 1;

/** What an account can prove its owner with. */
export interface Protection {
  /** Null where it has none. */
  readonly email: string | null;
  readonly mobile: string | null;
  readonly hasAuthenticator: boolean;
  readonly hasPasskey: boolean;
  /** Codes by phone are asked for in security checks. */
  readonly checksMobile: boolean;
}

/** "0" stands for no number: an owner asked for its code would wait for ever. */
export const protectionOf = (user: UserInfo | null): Protection => ({
  email: user?.email || null,
  mobile: user?.mobileNumber && user.mobileNumber !== '0' ? user.mobileNumber : null,
  hasAuthenticator: user?.googleStatus === ON,
  hasPasskey: user?.passkeyStatus === ON,
  checksMobile: user?.isOpenMobileCheck === ON,
});

export type SecurityLevel = 'low' | 'middle' | 'high';

/** Addresses and numbers don't raise it: both can be taken over. */
export function securityLevelOf({ hasPasskey, hasAuthenticator }: Protection): SecurityLevel {
  if (hasPasskey) return 'high';
  return hasAuthenticator ? 'middle' : 'low';
}
