import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { futuresAccountOf, useFuturesAssets } from '@/data/assets/accounts';
import { type Contract, useFuturesMoney } from '@/data/futures/account';
import {
  activeBonusQuery,
  type BonusFunds,
  bonusRefetchInterval,
  canBonusPayFor,
  orderFunds,
} from '@/data/futures/orders';
import { useHasFuturesAccount } from '@/session';

/** Reloads the bonus when the balance of the coin changes, as both often change together. */
function useReloadBonusWithBalance(coin: string) {
  const client = useQueryClient();
  const account = futuresAccountOf(useFuturesAssets().data?.accountList, coin);
  const { walletBalance, totalMargin, lockAmount, availableBonus } = account ?? {};
  // Leaves out amounts that change with the market price.
  const balance = account && [walletBalance, totalMargin, lockAmount, availableBonus].join();
  const previousBalance = useRef(balance);
  useEffect(() => {
    const hasChanged = previousBalance.current !== undefined && previousBalance.current !== balance;
    previousBalance.current = balance;
    // Doesn't cancel a request in flight: a sheet above the form also uses this hook.
    if (hasChanged) void client.invalidateQueries(activeBonusQuery, { cancelRefetch: false });
  }, [client, balance]);
}

/** Maximum time for which an order that opens a position waits for the bonus to load. */
const BONUS_TIMEOUT_MS = 3000;

/**
 * Returns the bonus that can help to pay for a position in this contract; null if only the user's
 * own money can. While `bonusStatus` isn't `loaded`, such an order must not be sent without asking:
 * the user would pay all of it.
 */
export function useOrderBonus(contract: Contract): {
  readonly funds: BonusFunds | null;
  readonly bonusStatus: 'loaded' | 'loading' | 'unknown';
  /** Whether the user has a bonus that is valid for other contracts only. */
  readonly isBonusForOtherContracts: boolean;
} {
  const { quote } = contract;
  const { data: bonus, ...query } = useQuery({
    ...activeBonusQuery,
    enabled: useHasFuturesAccount(),
    refetchInterval: ({ state }) => bonusRefetchInterval(state.data),
  });
  const amountOf = useFuturesMoney(quote);
  useReloadBonusWithBalance(quote);
  const [isTimedOut, setTimedOut] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setTimedOut(true), BONUS_TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, []);
  if (bonus === undefined) {
    const isLoading = query.isLoading && query.failureCount === 0 && !isTimedOut;
    return {
      funds: null,
      bonusStatus: isLoading ? 'loading' : 'unknown',
      isBonusForOtherContracts: false,
    };
  }
  const funds = orderFunds(bonus, {
    contract,
    own: amountOf('principal', 'availableAmount'),
    accountBonus: amountOf('availableBonus'),
  });
  return {
    funds,
    bonusStatus: 'loaded',
    isBonusForOtherContracts: bonus !== null && !canBonusPayFor(bonus, contract),
  };
}
