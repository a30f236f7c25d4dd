import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { defineAccountState } from '../state';

const MAX_ATTEMPTS = 5;
const LOCK_MINUTES = 120;
const PASSWORD_PATTERN = /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)[A-Za-z\d!@#$%^&*(),.?":{}|<>_-]{8,20}$/;

const attemptsOf = defineAccountState('wrongPasswords', () => ({ wrong: 0, lockedUntil: 0 }));

export const resetWrongPasswords = (exchange: Exchange, account: Account) =>
  Object.assign(attemptsOf(exchange, account), { wrong: 0, lockedUntil: 0 });

/**
 * Checks the password. After five wrong passwords, the account is locked for two hours: even the
 * correct password is rejected.
 */
export function checkPassword(exchange: Exchange, account: Account, password: string) {
  const { accounts, now } = exchange;
  const attempts = attemptsOf(exchange, account);
  const { wrong, lockedUntil } = attempts;
  if (lockedUntil > now()) throw lockedError(lockedUntil - now());
  if (accounts.hasPassword(account.uid, password)) {
    resetWrongPasswords(exchange, account);
    return;
  }

  const remaining = MAX_ATTEMPTS - wrong - 1;
  Object.assign(attempts, {
    wrong: remaining > 0 ? wrong + 1 : 0,
    lockedUntil: remaining > 0 ? 0 : now() + LOCK_MINUTES * 60_000,
  });
  if (remaining === 0) throw lockedError(LOCK_MINUTES * 60_000);
  throw refusals.wrongPassword(remaining);
}

const lockedError = (ms: number) => refusals.passwordLocked(Math.ceil(ms / 60_000));

/** Reads a new password, and checks that it is strong enough. */
export function newPasswordField(body: Record<string, unknown>, name: string): string {
  const password = textField(body, name);
  if (!PASSWORD_PATTERN.test(password)) throw badParameter(name);
  return password;
}
