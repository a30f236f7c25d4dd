import type { CoinBalance, SpotAccount } from '@/data/assets/accounts';
import { toDecimalOrZero } from '@/lib/decimal';

export interface CoinFilter {
  readonly search: string;
  /** Leaves out what is worth less than a dollar. */
  readonly hidesSmall: boolean;
}

/** The coins that the account holds, those worth most first. */
export function spotCoins(
  { allCoinMap }: SpotAccount,
  { search, hidesSmall }: CoinFilter,
): readonly CoinBalance[] {
  const wanted = search.trim().toLowerCase();
  return Object.values(allCoinMap)
    .map((coin) => ({ coin, worth: toDecimalOrZero(coin.allUsdtValuatin) }))
    .filter(
      ({ coin, worth }) =>
        toDecimalOrZero(coin.totalBalance).gt(0) &&
        (!hidesSmall || worth.gte(1)) &&
        coin.showName.toLowerCase().includes(wanted),
    )
    .sort(
      (one, other) =>
        other.worth.cmp(one.worth) ||
        one.coin.sort - other.coin.sort ||
        (one.coin.coinName < other.coin.coinName ? -1 : 1),
    )
    .map(({ coin }) => coin);
}
