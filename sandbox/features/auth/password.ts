import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, textField } from '../../http/readBody';
import { Refusal } from '../../http/route';

const FEATURE = 'wrongPasswords';
const ATTEMPTS = 5;
const LOCK_MINUTES = 120;
const RULE = /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)[A-Za-z\d!@#$%^&*(),.?":{}|<>_-]{8,20}$/;

interface Attempts {
  wrong: number;
  lockedUntil: number;
}

const attemptsOf = (account: Account): Attempts =>
  (account.features.get(FEATURE) as Attempts | undefined) ?? { wrong: 0, lockedUntil: 0 };

export const forgiveWrongPasswords = (account: Account) => account.features.delete(FEATURE);

/** After five wrong passwords the account takes none for two hours, not even the right one. */
export function checkPassword({ accounts, now }: Exchange, account: Account, password: string) {
  const { wrong, lockedUntil } = attemptsOf(account);
  if (lockedUntil > now()) throw locked(lockedUntil - now());
  if (accounts.hasPassword(account.uid, password)) return forgiveWrongPasswords(account);

  const left = ATTEMPTS - wrong - 1;
  account.features.set(FEATURE, {
    wrong: left > 0 ? wrong + 1 : 0,
    lockedUntil: left > 0 ? 0 : now() + LOCK_MINUTES * 60_000,
  });
  if (left === 0) throw locked(LOCK_MINUTES * 60_000);
  throw new Refusal('10215', {
    en: `Wrong account or password. Attempts left: ${left}`,
    zh: `账号或密码错误，还可尝试 ${left} 次`,
  });
}

function locked(ms: number) {
  const minutes = Math.ceil(ms / 60_000);
  return new Refusal('10216', {
    en: `Too many wrong passwords. Try again in ${minutes} minutes, or reset your password`,
    zh: `密码错误次数过多，请 ${minutes} 分钟后再试，或重置密码`,
  });
}

/** A password that somebody chooses. */
export function newPasswordField(body: Record<string, unknown>, name: string): string {
  const password = textField(body, name);
  if (!RULE.test(password)) throw badParameter(name);
  return password;
}
