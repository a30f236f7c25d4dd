import type { Factor, VerificationFields } from './VerificationItem';

/** The exchange's requests don't agree on the names of mailed codes: they get them under all. */
const NAMES: Record<Factor, readonly string[]> = {
  google: ['googleCode'],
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
