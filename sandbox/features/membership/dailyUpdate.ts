import { DAY, HOUR } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { WALLETS } from '../../ledger/Ledger';
import { pricesAt } from '../../ledger/prices';
import { ZERO } from '../../ledger/sumOf';
import { worthOf } from '../assets/accounts/worth';
import { deskOf } from '../futures/Desk';
import { spotOrdersOf } from '../spot/SpotOrders';
import { accountState } from '../state';
import { LEVELS, standingOf } from './levels';

/** Levels change at two in the morning, UTC. */
const UPDATE_MS = 2 * HOUR;

/** So long a level that was reached is safe. */
export const SAVE_DAYS = 7;

/** What an account was worth at midnight; a new one, at the beginning. */
const snapshotOf = accountState('worth at midnight', (exchange, account) => ({
  day: Math.floor(exchange.now() / DAY),
  worth: worthOf(exchange, account, WALLETS).usdt,
  updatedOn: Math.floor((exchange.now() - UPDATE_MS) / DAY),
}));

/** What counts for the level, in USDT. */
export function achievementOf(exchange: Exchange, account: Account) {
  const since = exchange.now() - 30 * DAY;
  const priceOf = pricesAt(exchange, exchange.now());
  const volume = (deals: readonly { quote: string; money: Decimal; time: number }[]) =>
    deals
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
      deskOf(exchange, account).fills.map(({ order: { contract }, price, contracts, time }) => ({
        quote: contract.quote,
        money: price.times(contracts).times(contract.unit),
        time,
      })),
    ),
    assets: snapshotOf(exchange, account).worth,
  };
}

function update(exchange: Exchange, account: Account) {
  const own = achievementOf(exchange, account);
  const standing = standingOf(exchange, account);
  const reached = LEVELS.findLastIndex(
    ({ spotVolume, futuresVolume, assets }) =>
      own.spotVolume.gte(spotVolume) ||
      own.futuresVolume.gte(futuresVolume) ||
      own.assets.gte(assets),
  );
  if (reached < standing.level && exchange.now() < standing.keptUntil) return;
  if (reached > standing.level) standing.keptUntil = exchange.now() + SAVE_DAYS * DAY;
  standing.level = reached;
}

/** Called every second. */
export function updateLevels(exchange: Exchange) {
  const day = Math.floor(exchange.now() / DAY);
  const updatedOn = Math.floor((exchange.now() - UPDATE_MS) / DAY);
  for (const account of exchange.accounts.all()) {
    const snapshot = snapshotOf(exchange, account);
    if (snapshot.day !== day) {
      snapshot.day = day;
      snapshot.worth = worthOf(exchange, account, WALLETS).usdt;
    }
    if (snapshot.updatedOn === updatedOn) continue;
    snapshot.updatedOn = updatedOn;
    update(exchange, account);
  }
}
