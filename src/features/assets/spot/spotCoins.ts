import type { CoinBalance, CoinHoldings } from '@/data/assets/accounts';
import { toDecimalOrZero } from '@/lib/decimal';

export interface CoinFilter {
  readonly search: string;
  /** Whether to leave out coins that are worth less than a dollar. */
  readonly hidesSmall: boolean;
}

/** Returns the coins in the account, the most valuable first. */
export function spotCoins(
  { allCoinMap }: CoinHoldings,
  { search, hidesSmall }: CoinFilter,
): readonly CoinBalance[] {
  const searchText = search.trim().toLowerCase();
  return Object.values(allCoinMap)
    .map((coin) => ({ coin, worth: toDecimalOrZero(coin.allUsdtValuatin) }))
    .filter(
      ({ coin, worth }) =>
        toDecimalOrZero(coin.totalBalance).gt(0) &&
        (!hidesSmall || worth.gte(1)) &&
        coin.showName.toLowerCase().includes(searchText),
    )
    .sort(
      (one, other) =>
        other.worth.cmp(one.worth) ||
        one.coin.sort - other.coin.sort ||
        (one.coin.coinName < other.coin.coinName ? -1 : 1),
    )
    .map(({ coin }) => coin);
}
