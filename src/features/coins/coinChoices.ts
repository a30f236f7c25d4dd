import { useQuery } from '@tanstack/react-query';
import { allCoinBalances, type CoinBalance, useSpotBalances } from '@/data/assets/accounts';
import { coinNetworks, loadedNetworks, useCoins } from '@/data/markets';
import { isExplicitlyOpen, openCoinsQuery, type PaymentDirection } from '@/data/networks';
import { toDecimalOrZero } from '@/lib/decimal';
import { useDelayedTrue } from '@/ui-kit/hooks/useDelayedTrue';
import type { CoinPurpose } from '@/views/coins';

export interface CoinChoice {
  readonly coin: CoinBalance;
  /**
   * Whether deposits or withdrawals, whichever the user wants to make, are paused for this coin.
   */
  readonly isPaused: boolean;
}

const MAX_POPULAR = 5;
const OPEN = 1;
const TIMEOUT_MS = 2000;

const directionOf = (purpose: CoinPurpose): PaymentDirection | null =>
  purpose === 'deposit' || purpose === 'withdraw' ? purpose : null;

/**
 * Returns whether deposits or withdrawals of the coin are open. True until the networks are loaded,
 * as the next page checks them again.
 */
const isSwitchedOn = (coin: CoinBalance, direction: PaymentDirection) =>
  coin[`${direction}Open`] === OPEN ||
  Object.keys(loadedNetworks()).length === 0 ||
  Object.values(coinNetworks(coin.coinName)).some((network) =>
    isExplicitlyOpen(network, direction),
  );

const byValue = (one: CoinBalance, other: CoinBalance) =>
  toDecimalOrZero(other.btcValuatin).cmp(toDecimalOrZero(one.btcValuatin)) || one.sort - other.sort;

/** Returns the coins that the user can choose from, most valuable balance first. */
export function useCoinChoices(purpose: CoinPurpose) {
  const direction = directionOf(purpose);
  const balances = useSpotBalances();
  const allCoins = useCoins();
  const openCoins = useQuery({
    ...openCoinsQuery(direction ?? 'deposit'),
    enabled: direction !== null,
  });
  // If the list of open coins isn't loaded within `TIMEOUT_MS`, the coin's own switches decide.
  const hasTimedOut = useDelayedTrue(true, TIMEOUT_MS);
  const isReady = direction === null || !openCoins.isPending || hasTimedOut;

  const choices = (balances.data ? allCoinBalances(balances.data, allCoins) : [])
    .filter(({ totalBalance }) => purpose !== 'withdraw' || toDecimalOrZero(totalBalance).gt(0))
    .sort(byValue)
    .map((coin) => {
      const isOpen =
        direction === null ||
        (isSwitchedOn(coin, direction) &&
          (openCoins.data?.has(coin.coinName.toUpperCase()) ?? true));
      return { coin, isPaused: !isOpen };
    });
  return { ...balances, data: balances.data && isReady ? choices : undefined };
}

/**
 * Splits the coins into `popular`, displayed first, and `others`, in alphabetical order. While the
 * user is searching, all of them are in `others`.
 */
export function groupCoinChoices(choices: readonly CoinChoice[], keyword: string) {
  const query = keyword.trim().toLowerCase();
  const found = choices.filter(({ coin }) => coin.showName.toLowerCase().includes(query));
  const popular = query ? [] : found.slice(0, MAX_POPULAR);
  const others = found
    .slice(popular.length)
    .sort((one, other) => (one.coin.showName < other.coin.showName ? -1 : 1));
  return { popular, others };
}
