import { type Coin, knownNetworks } from '@/data/markets';
import { keyInAnyCase } from '@/lib/text/keyInAnyCase';
import type { CoinBalance } from './CoinBalance';
import { balanceOf, type SpotAccount } from './SpotAccount';

/**
 * The coins that an account can hold. Some exchanges name only what the user has: whatever has networks can be
 * paid in all the same.
 */
export function everyCoin(
  account: SpotAccount,
  listed: ReadonlyMap<string, Coin>,
): readonly CoinBalance[] {
  const networks = knownNetworks();
  const others = [...listed.keys()].filter(
    (coin) => !account.allCoinMap[keyInAnyCase(account.allCoinMap, coin)] && networks[coin],
  );
  return [
    ...Object.values(account.allCoinMap),
    ...others.flatMap((coin) => balanceOf(account, coin) ?? []),
  ];
}
