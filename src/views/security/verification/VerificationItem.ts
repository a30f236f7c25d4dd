import type { ApiResult } from '@/net/http';

/** What proves who somebody is: codes of an authenticator, by mail or phone, and the two passwords. */
export type Factor = 'google' | 'email' | 'mobile' | 'password' | 'capitalPwd';

export const isPassword = (factor: Factor) => factor === 'password' || factor === 'capitalPwd';

/** Its code is sent to the user. */
export const isContact = (factor: Factor): factor is 'email' | 'mobile' =>
  factor === 'email' || factor === 'mobile';

/** One thing that the user is asked for. */
export interface VerificationItem {
  readonly type: Factor;
  /** Where the code goes; it is shown in part only. */
  readonly account?: string | null | undefined;
  /** What a code is for, as the exchange numbers it. Codes by mail and phone need it, or `sendCode`. */
  readonly operationType?: string | undefined;
  /** Of the sign-in, registration or reset under way; the session's own unless given. */
  readonly token?: string | undefined;
  /** Sends the first code at once. Who is asked for one thing only never has to tap for it. */
  readonly autoSend?: boolean | undefined;
  /** Shows a short message once a code has been sent; elsewhere only screen readers say so. */
  readonly saysSent?: boolean | undefined;
  /** For a code that is sent in another way. */
  readonly sendCode?: (() => Promise<ApiResult<unknown>>) | undefined;
}

/** What was typed, under the names by which the exchange's requests know it. */
export type VerificationFields = Readonly<Record<string, string>>;

/** The exchange's requests don't agree on the names of codes: they get them under all. */
const NAMES: Record<Factor, readonly string[]> = {
  google: ['googleCode', 'googleValidCode'],
  email: ['emailCode', 'emailAuthCode', 'emailValidCode'],
  mobile: ['smsCode', 'smsAuthCode', 'smsValidCode'],
  password: ['password'],
  capitalPwd: ['capitalPwd'],
};

export type Entries = Readonly<Partial<Record<Factor, string>>>;

export const fieldsOf = (factors: readonly Factor[], entries: Entries): VerificationFields =>
  Object.fromEntries(
    factors.flatMap((factor) => NAMES[factor].map((name) => [name, entries[factor] ?? ''])),
  );
