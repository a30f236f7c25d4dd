import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { profileOf } from '../session';
import { defineAccountState } from '../state';

/** Inviter and registration time of an account. Null and 0 if nobody has invited it. */
const originOf = defineAccountState('invited by', () => ({
  inviter: null as Account | null,
  registeredAt: 0,
}));

export const inviterOf = (exchange: Exchange, account: Account) =>
  originOf(exchange, account).inviter;
export const registrationTime = (exchange: Exchange, account: Account) =>
  originOf(exchange, account).registeredAt;

/** Finds an account by the invitation code on the user's poster, or by its UID. */
export const findInviter = (exchange: Exchange, code: string): Account | null =>
  exchange.accounts.find(code) ??
  exchange.accounts.all().find((account) => profileOf(exchange, account).inviteCode === code) ??
  null;

export function setInviter(
  exchange: Exchange,
  account: Account,
  inviter: Account,
  registeredAt = exchange.now(),
) {
  Object.assign(originOf(exchange, account), { inviter, registeredAt });
}

/** Returns up to three inviters above an account, nearest first. */
export function inviterChainOf(exchange: Exchange, account: Account): Account[] {
  const chain: Account[] = [];
  for (let next = inviterOf(exchange, account); next && chain.length < 3; ) {
    chain.push(next);
    next = inviterOf(exchange, next);
  }
  return chain;
}

/**
 * Returns all accounts that were invited by this one, directly (`level` 0) or through other friends
 * (1 and 2).
 */
export function friendsOf(exchange: Exchange, account: Account) {
  return exchange.accounts.all().flatMap((friend) => {
    const level = inviterChainOf(exchange, friend).indexOf(account);
    return level === -1 ? [] : [{ friend, level }];
  });
}
