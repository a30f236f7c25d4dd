import { useQuery } from '@tanstack/react-query';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import {
  ACCOUNTS,
  earnHoldingsQuery,
  transferableAmount,
  useFuturesAssets,
  useSpotBalances,
} from '@/data/assets/accounts';
import { activeBonusQuery } from '@/data/futures/orders';
import { useQuoteCoins } from '@/data/markets';
import type { AccountKind } from '@/lib/accountKinds';
import { useDelayedTrue } from '@/ui-kit/hooks/useDelayedTrue';

/** After this time, the form is displayed even if some data is missing. */
const PATIENCE_MS = 1000;
/**
 * Interval for reloading the earn account. No stream updates it, and the exchange may book a
 * transfer with a delay.
 */
const EARN_PAUSE_MS = 3000;

/**
 * Returns what is known about the user's accounts. Unknown values are undefined or null, never
 * "closed" or zero.
 */
export function useTransferAccounts() {
  const features = useAccountFeatures();
  const spot = useSpotBalances();
  const futures = useFuturesAssets();
  const earn = useQuery({ ...earnHoldingsQuery, refetchInterval: EARN_PAUSE_MS });
  const bonus = useQuery(activeBonusQuery);
  // If the balance of an account isn't loaded, the amount is displayed as "--".
  const known = {
    spot: spot.data,
    futures: futures.data,
    earn: earn.data,
    bonus: bonus.data,
    marginCoins: useQuoteCoins('future'),
  };

  const answers = [spot.data, futures.data, earn.data, bonus.data, features.futures];
  const hasWaited = useDelayedTrue(true, PATIENCE_MS);

  return {
    isLoading: !hasWaited && answers.includes(undefined),
    isOpen: (account: AccountKind) => ACCOUNTS[account].isOpen(features),
    /** Whether earn products are offered to the user. */
    isEarnOffered: features.earn === true,
    bonus: bonus.data,
    transferable: (account: AccountKind, coin: string) => transferableAmount(account, coin, known),
    /** Returns the coins that both accounts support, or undefined if unknown. */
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
