import { useQuery } from '@tanstack/react-query';
import { useFuturesAssets } from '@/data/balances';
import { type Contract, useFuturesConfig, useHasFuturesAccount } from '@/data/futuresAccount';
import { activeBonusQuery, type OrderFunds, orderFunds } from '@/data/futuresOrders';
import { tryParseDecimal } from '@/lib/decimal';

/** The bonus that can help to pay for a position in this contract; null for own money only. */
export function useOrderFunds(contract: Contract): OrderFunds | null {
  const { quote } = contract;
  const bonus = useQuery({ ...activeBonusQuery, enabled: useHasFuturesAccount() }).data;
  const config = useFuturesConfig(contract).data;
  const account = useFuturesAssets().data?.accountList.find((one) => one.symbol === quote);
  return orderFunds(bonus, {
    contract,
    own: tryParseDecimal(account?.principal ?? account?.availableForOpen) ?? null,
    isOneWay: config?.positionModel === 'oneWay',
  });
}
