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
function useBonusAfterBalance(coin: string) {
  const client = useQueryClient();
  const account = futuresAccountOf(useFuturesAssets().data?.accountList, coin);
  const { walletBalance, totalMargin, lockAmount, availableBonus } = account ?? {};
  // Leaves out amounts that change with the market price.
  const balance = account && [walletBalance, totalMargin, lockAmount, availableBonus].join();
  const known = useRef(balance);
  useEffect(() => {
    const isOther = known.current !== undefined && known.current !== balance;
    known.current = balance;
    // Doesn't cancel a request in flight: a sheet above the form also uses this hook.
    if (isOther) void client.invalidateQueries(activeBonusQuery, { cancelRefetch: false });
  }, [client, balance]);
}

/** Maximum time for which an order that opens a position waits for the bonus to load. */
const PATIENCE_MS = 3000;

/**
 * Returns the bonus that can help to pay for a position in this contract; null if only the user's
 * own money can. While `bonus` isn't `known`, such an order must not be sent without asking: the
 * user would pay all of it.
 */
export function useOrderBonus(contract: Contract): {
  readonly funds: BonusFunds | null;
  readonly bonus: 'known' | 'awaited' | 'unknown';
  /** Whether the user has a bonus that is valid for other contracts only. */
  readonly isBonusBarred: boolean;
} {
  const { quote } = contract;
  const { data: bonus, ...asked } = useQuery({
    ...activeBonusQuery,
    enabled: useHasFuturesAccount(),
    refetchInterval: ({ state }) => bonusRefetchInterval(state.data),
  });
  const money = useFuturesMoney(quote);
  useBonusAfterBalance(quote);
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  if (bonus === undefined) {
    const isAwaited = asked.isLoading && asked.failureCount === 0 && !isLate;
    return { funds: null, bonus: isAwaited ? 'awaited' : 'unknown', isBonusBarred: false };
  }
  const funds = orderFunds(bonus, {
    contract,
    own: money('principal', 'availableAmount'),
    accountBonus: money('availableBonus'),
  });
  return {
    funds,
    bonus: 'known',
    isBonusBarred: bonus !== null && !canBonusPayFor(bonus, contract),
  };
}
