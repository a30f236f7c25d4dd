import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { ZERO } from '../../ledger/sumOf';
import { hasPassedIdentity } from '../identity/identityOf';
import { spotOrdersOf } from '../spot/SpotOrders';
import { accountState } from '../state';
import { worthInDollars } from '../withdrawals/departures';
import { chainAbove, registrationTime } from './friends';

/** What a friend has to do, and what it brings to whom. */
export const RULES = {
  coin: 'USDT',
  activityDays: 30,
  depositAmount: 100,
  tradePair: 'BTC/USDT',
  tradeAmount: 100,
  /** The friend's own, then those of the three above. */
  amounts: ['5', '10', '3', '1'],
} as const;

export interface Reward {
  readonly amount: Decimal;
  readonly coin: string;
  /** In USDT when it was paid. */
  readonly worth: Decimal;
  readonly time: number;
  /** Whose registration has earned it. */
  readonly friend: Account;
}

export const rewardsOf = accountState('invitation rewards', () => [] as Reward[]);
const isPaidFor = accountState('invitation paid', () => ({ value: false }));

function meetsConditions(exchange: Exchange, friend: Account): boolean {
  const begin = registrationTime(exchange, friend);
  const isInTime = ({ time }: { readonly time: number }) => time >= begin;
  const deposited = exchange.ledger
    .recordsOf(friend)
    .filter((record) => record.kind === 'deposit' && isInTime(record))
    .reduce((sum, { amount, price }) => sum.plus(amount.times(price ?? ZERO)), ZERO);
  if (!hasPassedIdentity(exchange, friend) || deposited.lt(RULES.depositAmount)) return false;
  const traded = spotOrdersOf(exchange)
    .fillsOf(friend.uid)
    .filter((fill) => fill.order.pair.symbol === RULES.tradePair.replace('/', '') && isInTime(fill))
    .reduce((sum, { price, quantity }) => sum.plus(price.times(quantity)), ZERO);
  return traded.gte(RULES.tradeAmount);
}

export function payRewards(exchange: Exchange, friend: Account, time = exchange.now()) {
  isPaidFor(exchange, friend).value = true;
  [friend, ...chainAbove(exchange, friend)].forEach((account, place) => {
    const amount = new Decimal(RULES.amounts[place] ?? 0);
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

/** Each friend counts once, and only within their first days. */
export function payDueRewards(exchange: Exchange) {
  const now = exchange.now();
  for (const friend of exchange.accounts.all()) {
    if (isPaidFor(exchange, friend).value || chainAbove(exchange, friend).length === 0) continue;
    if (now > registrationTime(exchange, friend) + RULES.activityDays * DAY) continue;
    if (meetsConditions(exchange, friend)) payRewards(exchange, friend);
  }
}
