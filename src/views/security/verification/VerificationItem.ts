import type { ApiResult } from '@/net/http';

/**
 * Ways to verify a user: codes from an authenticator app, by email and by phone, the login password
 * and the fund password.
 */
export type VerificationFactor = 'google' | 'email' | 'mobile' | 'password' | 'capitalPwd';

export const isPasswordFactor = (factor: VerificationFactor) =>
  factor === 'password' || factor === 'capitalPwd';

/** Returns whether the factor is a code that the exchange sends to the user. */
export const isContactFactor = (factor: VerificationFactor): factor is 'email' | 'mobile' =>
  factor === 'email' || factor === 'mobile';

/** One factor that the user is asked for. */
export interface VerificationItem {
  readonly type: VerificationFactor;
  /** Email address or phone number that receives the code. Displayed masked. */
  readonly account?: string | null | undefined;
  /**
   * Number that the exchange gives to the purpose of the code. Codes by email and phone need either
   * this or `sendCode`.
   */
  readonly operationType?: string | undefined;
  /** Token of a pending sign-in, registration or password reset. Default: that of the session. */
  readonly token?: string | undefined;
  /** Sends the first code immediately. Always the case in a sheet with a single factor. */
  readonly autoSend?: boolean | undefined;
  /**
   * Shows a short message once the code has been sent. Otherwise only screen readers announce it.
   */
  readonly showsSentToast?: boolean | undefined;
  /** Replaces the usual request for a code. */
  readonly sendCode?: (() => Promise<ApiResult<unknown>>) | undefined;
}

/** Entered codes and passwords, by the field names that the exchange expects. */
export type VerificationFields = Readonly<Record<string, string>>;

/**
 * The exchange's requests use different names for the same code, so it's sent under all of them.
 */
const FIELD_NAMES: Record<VerificationFactor, readonly string[]> = {
  google: ['googleCode', 'googleValidCode'],
  email: ['emailCode', 'emailAuthCode', 'emailValidCode'],
  mobile: ['smsCode', 'smsAuthCode', 'smsValidCode'],
  password: ['password'],
  capitalPwd: ['capitalPwd'],
};

export type FactorEntries = Readonly<Partial<Record<VerificationFactor, string>>>;

export const toVerificationFields = (
  factors: readonly VerificationFactor[],
  entries: FactorEntries,
): VerificationFields =>
  Object.fromEntries(
    factors.flatMap((factor) => FIELD_NAMES[factor].map((name) => [name, entries[factor] ?? ''])),
  );
