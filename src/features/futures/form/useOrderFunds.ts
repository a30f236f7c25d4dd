import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { type Contract, useFuturesMoney } from '@/data/futures/account';
import {
  activeBonusQuery,
  type OrderFunds,
  orderFunds,
  paysFor,
  untilEnd,
} from '@/data/futures/orders';
import { useHasFuturesAccount } from '@/session';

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
