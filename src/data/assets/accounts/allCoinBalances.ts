import { type Coin, loadedNetworks } from '@/data/markets';
import { findKeyIgnoringCase } from '@/lib/text/findKeyIgnoringCase';
import type { CoinBalance } from './CoinBalance';
import { balanceOf, type CoinHoldings } from './CoinHoldings';

/**
 * Returns all coins that the account can hold. Some exchanges only send the coins that the user
 * has. All coins with a network are added, as they can be deposited.
 */
export function allCoinBalances(
  account: CoinHoldings,
  coins: ReadonlyMap<string, Coin>,
): readonly CoinBalance[] {
  const networks = loadedNetworks();
  const others = [...coins.keys()].filter(
    (coin) => !account.allCoinMap[findKeyIgnoringCase(account.allCoinMap, coin)] && networks[coin],
  );
  return [
    ...Object.values(account.allCoinMap),
    ...others.flatMap((coin) => balanceOf(account, coin) ?? []),
  ];
}
