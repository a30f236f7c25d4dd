import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import {
  ACCOUNTS,
  earnHoldingsQuery,
  transferable,
  useFuturesAssets,
  useSpotBalances,
} from '@/data/assets/accounts';
import { activeBonusQuery } from '@/data/futures/orders';
import type { AccountKind } from '@/lib/accountKinds';

const SOON = 5000;

/** What is known of the user's accounts. What isn't is undefined or null: never closed, never 0. */
export function useTransferAccounts() {
  const features = useAccountFeatures();
  const spot = useSpotBalances();
  const futures = useFuturesAssets();
  const earn = useQuery({
    ...earnHoldingsQuery,
    refetchInterval: ({ state }) => (state.data ? false : SOON),
  });
  const bonus = useQuery(activeBonusQuery);
  const known = { spot: spot.data, futures: futures.data, earn: earn.data, bonus: bonus.data };
  const coinsIn = (account: AccountKind) =>
    ACCOUNTS[account].transfers?.holdings(known)?.map(({ coin }) => coin);

  // What has failed is asked for again, and is pending again meanwhile: the form stays.
  const [isSettled, setSettled] = useState(false);
  const isLoading =
    !isSettled &&
    (!features.isKnown || [spot, futures, earn, bonus].some(({ isPending }) => isPending));
  if (!isLoading && !isSettled) setSettled(true);

  return {
    isLoading,
    isOpen: (account: AccountKind) => ACCOUNTS[account].isOpen(features),
    bonus: bonus.data,
    transferable: (account: AccountKind, coin: string) => transferable(account, coin, known),
    /** The coins that both accounts are known to hold; undefined while nobody knows. */
    coinsFor(one: AccountKind, other: AccountKind): readonly string[] | undefined {
      // The spot account holds nearly all: the other one's order is the shorter way to a coin.
      const [first, second] = one === 'spot' ? [other, one] : [one, other];
      const inSecond = coinsIn(second);
      return inSecond && coinsIn(first)?.filter((coin) => inSecond.includes(coin));
    },
  };
}

export type TransferAccounts = ReturnType<typeof useTransferAccounts>;
