import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isPlanned,
  isTarget,
  useFuturesTriggerOrders,
  useOpenFuturesOrders,
} from '@/data/futures/orders';
import type { OrderKind } from './orderKinds';

/** Of one contract where it is named; undefined while nobody knows them. */
export function useWaitingOrders(
  kind: OrderKind,
  symbol: string | undefined,
): readonly (FuturesOrder | FuturesTriggerOrder)[] | undefined {
  const orders = useOpenFuturesOrders();
  const triggers = useFuturesTriggerOrders();
  const ofKind: readonly (FuturesOrder | FuturesTriggerOrder)[] | undefined =
    kind === 'limitMarket' ? orders : triggers?.filter(kind === 'tpSl' ? isTarget : isPlanned);
  return symbol === undefined ? ofKind : ofKind?.filter((order) => order.symbol === symbol);
}
