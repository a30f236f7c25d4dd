import { useQuery } from '@tanstack/react-query';
import { type CoinBalance, everyCoin, useSpotBalances } from '@/data/assets/accounts';
import { coinNetworks, knownNetworks, useCoins } from '@/data/markets';
import { isSurelyOpen, type NetworkWay, openCoinsQuery } from '@/data/networks';
import { toDecimalOrZero } from '@/lib/decimal';
import { useLasts } from '@/ui-kit/hooks/useLasts';
import type { CoinPurpose } from '@/views/coins';

export interface CoinChoice {
  readonly coin: CoinBalance;
  /** It doesn't move in this direction now. */
  readonly isPaused: boolean;
}

const POPULAR = 5;
const OPEN = 1;
const PATIENCE_MS = 2000;

const wayOf = (purpose: CoinPurpose): NetworkWay | null =>
  purpose === 'deposit' || purpose === 'withdraw' ? purpose : null;

/** As long as nobody has told the networks a coin isn't closed: the next page finds out. */
const isSwitchedOn = (coin: CoinBalance, way: NetworkWay) =>
  coin[`${way}Open`] === OPEN ||
  Object.keys(knownNetworks()).length === 0 ||
  Object.values(coinNetworks(coin.coinName)).some((network) => isSurelyOpen(network, way));

const byWorth = (one: CoinBalance, other: CoinBalance) =>
  toDecimalOrZero(other.btcValuatin).cmp(toDecimalOrZero(one.btcValuatin)) || one.sort - other.sort;

/** The coins that can be chosen, what is worth most first. */
export function useCoinChoices(purpose: CoinPurpose) {
  const way = wayOf(purpose);
  const balances = useSpotBalances();
  const listed = useCoins();
  const openCoins = useQuery({ ...openCoinsQuery(way ?? 'deposit'), enabled: way !== null });
  // Without an answer the coin's own switches decide.
  const hasWaited = useLasts(true, PATIENCE_MS);
  const isSettled = way === null || !openCoins.isPending || hasWaited;

  const choices = (balances.data ? everyCoin(balances.data, listed) : [])
    .filter(({ totalBalance }) => purpose !== 'withdraw' || toDecimalOrZero(totalBalance).gt(0))
    .sort(byWorth)
    .map((coin) => {
      const isOpen =
        way === null ||
        (isSwitchedOn(coin, way) && (openCoins.data?.has(coin.coinName.toUpperCase()) ?? true));
      return { coin, isPaused: !isOpen };
    });
  return { ...balances, data: balances.data && isSettled ? choices : undefined };
}

/** The first ones stand above the letters, unless the user is searching. */
export function arrange(choices: readonly CoinChoice[], keyword: string) {
  const wanted = keyword.trim().toLowerCase();
  const found = choices.filter(({ coin }) => coin.showName.toLowerCase().includes(wanted));
  const popular = wanted ? [] : found.slice(0, POPULAR);
  const others = found
    .slice(popular.length)
    .sort((one, other) => (one.coin.showName < other.coin.showName ? -1 : 1));
  return { popular, others };
}
