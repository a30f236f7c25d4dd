import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { futuresAccountOf, useFuturesAssets } from '@/data/assets/accounts';
import { type Contract, useFuturesMoney } from '@/data/futures/account';
import {
  activeBonusQuery,
  type OrderFunds,
  orderFunds,
  paysFor,
  untilEnd,
} from '@/data/futures/orders';
import { useHasFuturesAccount } from '@/session';

/** What moves the balance of a coin has often moved a bonus, too: then that is asked for again. */
function useBonusAfterBalance(coin: string) {
  const client = useQueryClient();
  const account = futuresAccountOf(useFuturesAssets().data?.accountList, coin);
  const { walletBalance, totalMargin, lockAmount, availableBonus } = account ?? {};
  // The other sums follow the price.
  const balance = account && [walletBalance, totalMargin, lockAmount, availableBonus].join();
  const known = useRef(balance);
  useEffect(() => {
    const isOther = known.current !== undefined && known.current !== balance;
    known.current = balance;
    // A sheet above the form sees the same.
    if (isOther) void client.invalidateQueries(activeBonusQuery, { cancelRefetch: false });
  }, [client, balance]);
}

/** So long an opening order waits to hear of a bonus. */
const PATIENCE_MS = 3000;

/**
 * The bonus that can help to pay for a position in this contract; null for own money only. `bonus` says
 * whether that is known: what has to wait for it must not go out unasked at the user's own cost.
 */
export function useOrderFunds(contract: Contract): {
  readonly funds: OrderFunds | null;
  readonly bonus: 'known' | 'awaited' | 'unknown';
  /** There is one for other contracts only. */
  readonly isBonusBarred: boolean;
} {
  const { quote } = contract;
  const { data: bonus, ...asked } = useQuery({
    ...activeBonusQuery,
    enabled: useHasFuturesAccount(),
    refetchInterval: ({ state }) => untilEnd(state.data),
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
  return { funds, bonus: 'known', isBonusBarred: bonus !== null && !paysFor(bonus, contract) };
}
