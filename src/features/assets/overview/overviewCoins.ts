import type { CoinBalance, CoinHoldings } from '@/data/assets/accounts';
import { findCoin } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';

export type OverviewCoin = Pick<
  CoinBalance,
  'coinName' | 'showName' | 'allBalance' | 'allUsdtValuatin'
>;

const MAX_COINS = 8;
const POPULAR = ['BTC', 'XRP', 'SOL', 'ETH', 'DOGE', 'ADA', 'BNB'];

/**
 * Returns the coins that are worth most, then the others in the exchange's order. The exchange may
 * list only coins that the user has: popular coins then fill the page.
 */
export function overviewCoins({ allCoinMap }: CoinHoldings): readonly OverviewCoin[] {
  const worth = (coin: CoinBalance) => toDecimalOrZero(coin.allUsdtValuatin);
  const coins: OverviewCoin[] = Object.values(allCoinMap)
    .sort(
      (one, other) =>
        worth(other).cmp(worth(one)) ||
        one.sort - other.sort ||
        (one.coinName < other.coinName ? -1 : 1),
    )
    .slice(0, MAX_COINS);
  const others = POPULAR.filter((name) => !allCoinMap[name]).flatMap((name) => {
    const coin = findCoin(name);
    const emptyBalance = { allBalance: '0', allUsdtValuatin: '0' };
    return coin ? [{ coinName: name, showName: coin.showName || name, ...emptyBalance }] : [];
  });
  return [...coins, ...others.slice(0, Math.max(0, POPULAR.length - coins.length))];
}
