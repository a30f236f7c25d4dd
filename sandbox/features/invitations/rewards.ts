import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { ZERO } from '../../ledger/sumOf';
import { hasPassedIdentity } from '../identity/identityOf';
import { spotOrdersOf } from '../spot/SpotOrders';
import { defineAccountState } from '../state';
import { worthInDollars } from '../withdrawals/outgoingPayments';
import { inviterChainOf, registrationTime } from './friends';

/** Conditions that an invited friend has to meet, and the rewards. */
export const RULES = {
  coin: 'USDT',
  activityDays: 30,
  depositAmount: 100,
  tradePair: 'BTC/USDT',
  tradeAmount: 100,
  /** Rewards of the invited friend and of the three inviters above, nearest inviter first. */
  amounts: ['5', '10', '3', '1'],
} as const;

export interface Reward {
  readonly amount: Decimal;
  readonly coin: string;
  /** Value in USDT when the reward was paid. */
  readonly worth: Decimal;
  readonly time: number;
  /** Invited friend who met the conditions. */
  readonly friend: Account;
}

export const rewardsOf = defineAccountState('invitation rewards', () => [] as Reward[]);
const paidFlagOf = defineAccountState('invitation paid', () => ({ value: false }));

function meetsConditions(exchange: Exchange, friend: Account): boolean {
  const begin = registrationTime(exchange, friend);
  const isSinceRegistration = ({ time }: { readonly time: number }) => time >= begin;
  const deposited = exchange.ledger
    .recordsOf(friend)
    .filter((record) => record.kind === 'deposit' && isSinceRegistration(record))
    .reduce((sum, { amount, price }) => sum.plus(amount.times(price ?? ZERO)), ZERO);
  if (!hasPassedIdentity(exchange, friend) || deposited.lt(RULES.depositAmount)) return false;
  const traded = spotOrdersOf(exchange)
    .fillsOf(friend.uid)
    .filter(
      (fill) =>
        fill.order.pair.symbol === RULES.tradePair.replace('/', '') && isSinceRegistration(fill),
    )
    .reduce((sum, { price, quantity }) => sum.plus(price.times(quantity)), ZERO);
  return traded.gte(RULES.tradeAmount);
}

export function payRewards(exchange: Exchange, friend: Account, time = exchange.now()) {
  paidFlagOf(exchange, friend).value = true;
  [friend, ...inviterChainOf(exchange, friend)].forEach((account, index) => {
    const amount = new Decimal(RULES.amounts[index] ?? 0);
    const { coin } = RULES;
    exchange.ledger.move({
      account,
      wallet: 'spot',
      coin,
      amount,
      kind: 'invitation reward',
      time,
    });
    const worth = worthInDollars(exchange, coin, amount);
    rewardsOf(exchange, account).push({ amount, coin, worth, time, friend });
  });
}

/**
 * Pays the rewards for friends who meet the conditions: once per friend, and only in the first
 * `activityDays` after their registration.
 */
export function payDueRewards(exchange: Exchange) {
  const now = exchange.now();
  for (const friend of exchange.accounts.all()) {
    if (paidFlagOf(exchange, friend).value || inviterChainOf(exchange, friend).length === 0)
      continue;
    if (now > registrationTime(exchange, friend) + RULES.activityDays * DAY) continue;
    if (meetsConditions(exchange, friend)) payRewards(exchange, friend);
  }
}
