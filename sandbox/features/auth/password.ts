import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { defineAccountState } from '../state';

const ATTEMPTS = 5;
const LOCK_MINUTES = 120;
const RULE = /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)[A-Za-z\d!@#$%^&*(),.?":{}|<>_-]{8,20}$/;

const attemptsOf = defineAccountState('wrongPasswords', () => ({ wrong: 0, lockedUntil: 0 }));

export const forgiveWrongPasswords = (exchange: Exchange, account: Account) =>
  Object.assign(attemptsOf(exchange, account), { wrong: 0, lockedUntil: 0 });

/**
 * Checks the password. Five wrong ones lock the account for two hours, even for the correct
 * password.
 */
export function checkPassword(exchange: Exchange, account: Account, password: string) {
  const { accounts, now } = exchange;
  const attempts = attemptsOf(exchange, account);
  const { wrong, lockedUntil } = attempts;
  if (lockedUntil > now()) throw locked(lockedUntil - now());
  if (accounts.hasPassword(account.uid, password)) {
    forgiveWrongPasswords(exchange, account);
    return;
  }

  const left = ATTEMPTS - wrong - 1;
  Object.assign(attempts, {
    wrong: left > 0 ? wrong + 1 : 0,
    lockedUntil: left > 0 ? 0 : now() + LOCK_MINUTES * 60_000,
  });
  if (left === 0) throw locked(LOCK_MINUTES * 60_000);
  throw refusals.wrongPassword(left);
}

const locked = (ms: number) => refusals.passwordLocked(Math.ceil(ms / 60_000));

/** Reads a new password, and checks that it is strong enough. */
export function newPasswordField(body: Record<string, unknown>, name: string): string {
  const password = textField(body, name);
  if (!RULE.test(password)) throw badParameter(name);
  return password;
}
