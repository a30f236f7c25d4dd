import { useQuery } from '@tanstack/react-query';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import {
  ACCOUNTS,
  earnHoldingsQuery,
  transferable,
  useFuturesAssets,
  useSpotBalances,
} from '@/data/assets/accounts';
import { activeBonusQuery } from '@/data/futures/orders';
import { useQuoteCoins } from '@/data/markets';
import type { AccountKind } from '@/lib/accountKinds';
import { useLasts } from '@/ui-kit/hooks/useLasts';

/** So long the form waits for all of it: then whoever wants to move money sees what is known. */
const PATIENCE_MS = 1000;
/** No stream tells of the earn account, and what is moved may be booked only later. */
const EARN_PAUSE_MS = 3000;

/** What is known of the user's accounts. What isn't is undefined or null: never closed, never 0. */
export function useTransferAccounts() {
  const features = useAccountFeatures();
  const spot = useSpotBalances();
  const futures = useFuturesAssets();
  const earn = useQuery({ ...earnHoldingsQuery, refetchInterval: EARN_PAUSE_MS });
  const bonus = useQuery(activeBonusQuery);
  // An account whose holdings aren't here has "--" to move.
  const known = {
    spot: spot.data,
    futures: futures.data,
    earn: earn.data,
    bonus: bonus.data,
    marginCoins: useQuoteCoins('future'),
  };

  const answers = [spot.data, futures.data, earn.data, bonus.data, features.futures];
  const hasWaited = useLasts(true, PATIENCE_MS);

  return {
    isLoading: !hasWaited && answers.includes(undefined),
    isOpen: (account: AccountKind) => ACCOUNTS[account].isOpen(features),
    /** Whether an earn account can be had where the user lives. */
    isEarnOffered: features.earn === true,
    bonus: bonus.data,
    transferable: (account: AccountKind, coin: string) => transferable(account, coin, known),
    /** The coins that both accounts can hold; undefined while nobody knows. */
    coinsFor(one: AccountKind, other: AccountKind): readonly string[] | undefined {
      const [inOne, inOther] = [one, other].map((account) => {
        const coins = ACCOUNTS[account].transfers?.coins;
        return coins ? coins(known) : 'all';
      });
      if (inOne === 'all') return inOther === 'all' ? undefined : inOther;
      return inOther === 'all' ? inOne : inOther && inOne?.filter((coin) => inOther.includes(coin));
    },
  };
}

export type TransferAccounts = ReturnType<typeof useTransferAccounts>;
