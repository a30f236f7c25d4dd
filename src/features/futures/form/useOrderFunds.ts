import { useQuery } from '@tanstack/react-query';
import { useFuturesAssets } from '@/data/assets/accounts';
import { type Contract, useFuturesConfig, useHasFuturesAccount } from '@/data/futures/account';
import { activeBonusQuery, type OrderFunds, orderFunds, untilEnd } from '@/data/futures/orders';
import { tryParseDecimal } from '@/lib/decimal';

/**
 * The bonus that can help to pay for a position in this contract; null for own money only, undefined
 * while that isn't known: what has to wait for it must not go out at the user's own cost.
 */
export function useOrderFunds(contract: Contract): OrderFunds | null | undefined {
  const { quote } = contract;
  const { data: bonus, ...asked } = useQuery({
    ...activeBonusQuery,
    enabled: useHasFuturesAccount(),
    refetchInterval: ({ state }) => untilEnd(state.data),
  });
  const config = useFuturesConfig(contract).data;
  const account = useFuturesAssets().data?.accountList.find((one) => one.symbol === quote);
  // Without an answer trading goes on.
  if (asked.isLoading && asked.failureCount === 0) return undefined;
  return orderFunds(bonus, {
    contract,
    own: tryParseDecimal(account?.principal ?? account?.availableForOpen) ?? null,
    isOneWay: config?.positionModel === 'oneWay',
  });
}
