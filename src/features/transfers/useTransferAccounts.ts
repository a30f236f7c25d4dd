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
const MAX_LOADING_MS = 1000;
/**
 * Interval for reloading the earn account. No stream updates it, and the exchange may book a
 * transfer with a delay.
 */
const EARN_RELOAD_MS = 3000;

/**
 * Returns what is known about the user's accounts. Unknown values are undefined or null, never
 * "closed" or zero.
 */
export function useTransferAccounts() {
  const features = useAccountFeatures();
  const spot = useSpotBalances();
  const futures = useFuturesAssets();
  const earn = useQuery({ ...earnHoldingsQuery, refetchInterval: EARN_RELOAD_MS });
  const bonus = useQuery(activeBonusQuery);
  // If the balance of an account isn't loaded, the amount is displayed as "--".
  const loaded = {
    spot: spot.data,
    futures: futures.data,
    earn: earn.data,
    bonus: bonus.data,
    marginCoins: useQuoteCoins('future'),
  };

  const neededData = [spot.data, futures.data, earn.data, bonus.data, features.futures];
  const hasWaited = useDelayedTrue(true, MAX_LOADING_MS);

  return {
    isLoading: !hasWaited && neededData.includes(undefined),
    isOpen: (account: AccountKind) => ACCOUNTS[account].isOpen(features),
    /** Whether earn products are offered to the user. */
    isEarnOffered: features.earn === true,
    bonus: bonus.data,
    transferable: (account: AccountKind, coin: string) => transferableAmount(account, coin, loaded),
    /**
     * Returns the coins that both accounts support, or undefined if unknown. With the same account
     * twice, returns the coins of this account.
     */
    coinsFor(account: AccountKind, otherAccount: AccountKind): readonly string[] | undefined {
      const [coins, otherCoins] = [account, otherAccount].map((kind) => {
        const coinsOf = ACCOUNTS[kind].transfers?.coins;
        return coinsOf ? coinsOf(loaded) : 'all';
      });
      if (coins === 'all') return otherCoins === 'all' ? undefined : otherCoins;
      return otherCoins === 'all'
        ? coins
        : otherCoins && coins?.filter((coin) => otherCoins.includes(coin));
    },
  };
}

export type TransferAccounts = ReturnType<typeof useTransferAccounts>;
