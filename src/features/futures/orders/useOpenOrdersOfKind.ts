import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  useFuturesTriggerOrders,
  useOpenFuturesOrders,
} from '@/data/futures/orders';
import { type OrderKind, ordersOfKind } from './orderKinds';

/**
 * Returns the open orders of one kind, of all contracts if `symbol` is undefined. Undefined until
 * they are loaded.
 */
export function useOpenOrdersOfKind(
  kind: OrderKind,
  symbol: string | undefined,
): readonly (FuturesOrder | FuturesTriggerOrder)[] | undefined {
  const orders = useOpenFuturesOrders();
  const triggers = useFuturesTriggerOrders();
  if (!(kind === 'limitMarket' ? orders : triggers)) return undefined;
  const ofKind = ordersOfKind(kind, { orders: orders ?? [], triggers: triggers ?? [] });
  return symbol === undefined ? ofKind : ofKind.filter((order) => order.symbol === symbol);
}
