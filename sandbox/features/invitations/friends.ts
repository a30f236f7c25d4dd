import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { profileOf } from '../session';
import { accountState } from '../state';

/** Who has brought an account here. */
const originOf = accountState('invited by', () => ({
  inviter: null as Account | null,
  registeredAt: 0,
}));

export const inviterOf = (exchange: Exchange, account: Account) =>
  originOf(exchange, account).inviter;
export const registrationTime = (exchange: Exchange, account: Account) =>
  originOf(exchange, account).registeredAt;

/** By the code on the user's poster, or by the number of the account. */
export const findInviter = (exchange: Exchange, code: string): Account | null =>
  exchange.accounts.find(code) ??
  exchange.accounts.all().find((one) => profileOf(exchange, one).inviteCode === code) ??
  null;

export function noteOrigin(
  exchange: Exchange,
  account: Account,
  inviter: Account,
  registeredAt = exchange.now(),
) {
  Object.assign(originOf(exchange, account), { inviter, registeredAt });
}

/** The inviter, then theirs, and theirs. */
export function chainAbove(exchange: Exchange, account: Account): Account[] {
  const chain: Account[] = [];
  for (let next = inviterOf(exchange, account); next && chain.length < 3; ) {
    chain.push(next);
    next = inviterOf(exchange, next);
  }
  return chain;
}

/** Whom an account has brought here, itself or through others: 0 stands for itself. */
export function friendsOf(exchange: Exchange, account: Account) {
  return exchange.accounts.all().flatMap((friend) => {
    const level = chainAbove(exchange, friend).indexOf(account);
    return level === -1 ? [] : [{ friend, level }];
  });
}
