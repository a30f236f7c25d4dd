import { DAY, HOUR } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { WALLETS } from '../../ledger/Ledger';
import { pricesAt } from '../../ledger/prices';
import { ZERO } from '../../ledger/sumOf';
import { worthOf } from '../assets/accounts/worth';
import { futuresAccountOf } from '../futures/FuturesAccount';
import { spotOrdersOf } from '../spot/SpotOrders';
import { defineAccountState } from '../state';
import { LEVELS, membershipOf } from './levels';

/** Levels are updated daily at 02:00 (UTC). */
const UPDATE_TIME_MS = 2 * HOUR;

/** Days for which a newly reached level can't be lost. */
export const GUARANTEED_DAYS = 7;

/**
 * Value of the account's assets at midnight (UTC), in USDT, and the day of the last level update. A
 * new account starts with its current value.
 */
const snapshotOf = defineAccountState('worth at midnight', (exchange, account) => ({
  day: Math.floor(exchange.now() / DAY),
  worth: worthOf(exchange, account, WALLETS).usdt,
  updatedOn: Math.floor((exchange.now() - UPDATE_TIME_MS) / DAY),
}));

/**
 * Returns what counts towards the level, in USDT: the trading volumes of the last 30 days, and the
 * assets at midnight.
 */
export function levelProgressOf(exchange: Exchange, account: Account) {
  const since = exchange.now() - 30 * DAY;
  const priceOf = pricesAt(exchange, exchange.now());
  const volume = (trades: readonly { quote: string; money: Decimal; time: number }[]) =>
    trades
      .filter(({ time }) => time >= since)
      .reduce((sum, { quote, money }) => sum.plus(money.times(priceOf(quote))), ZERO);
  return {
    spotVolume: volume(
      spotOrdersOf(exchange)
        .fillsOf(account.uid)
        .map(({ order, price, quantity, time }) => ({
          quote: order.pair.quote,
          money: price.times(quantity),
          time,
        })),
    ),
    futuresVolume: volume(
      futuresAccountOf(exchange, account).fills.map(
        ({ order: { contract }, price, contracts, time }) => ({
          quote: contract.quote,
          money: price.times(contracts).times(contract.unit),
          time,
        }),
      ),
    ),
    assets: snapshotOf(exchange, account).worth,
  };
}

function updateLevel(exchange: Exchange, account: Account) {
  const progress = levelProgressOf(exchange, account);
  const membership = membershipOf(exchange, account);
  const reachedLevel = LEVELS.findLastIndex(
    ({ spotVolume, futuresVolume, assets }) =>
      progress.spotVolume.gte(spotVolume) ||
      progress.futuresVolume.gte(futuresVolume) ||
      progress.assets.gte(assets),
  );
  if (reachedLevel < membership.level && exchange.now() < membership.guaranteedUntil) return;
  if (reachedLevel > membership.level)
    membership.guaranteedUntil = exchange.now() + GUARANTEED_DAYS * DAY;
  membership.level = reachedLevel;
}

/** Called every second, but updates the level of an account only once a day. */
export function updateLevels(exchange: Exchange) {
  const day = Math.floor(exchange.now() / DAY);
  const updatedOn = Math.floor((exchange.now() - UPDATE_TIME_MS) / DAY);
  for (const account of exchange.accounts.all()) {
    const snapshot = snapshotOf(exchange, account);
    if (snapshot.day !== day) {
      snapshot.day = day;
      snapshot.worth = worthOf(exchange, account, WALLETS).usdt;
    }
    if (snapshot.updatedOn === updatedOn) continue;
    snapshot.updatedOn = updatedOn;
    updateLevel(exchange, account);
  }
}
