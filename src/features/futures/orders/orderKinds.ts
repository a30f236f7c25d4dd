import { createStore } from 'zustand/vanilla';
import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isPlanned,
  isTarget,
  loadedFuturesOrders,
} from '@/data/futures/orders';

/** Kinds of open orders, in display order. */
export const ORDER_KINDS = [
  { value: 'limitMarket', text: 'trade_limitSplitMarket' },
  { value: 'tpSl', text: 'trade_tpsl' },
  { value: 'plan', text: 'trade_orderTypeTrigger' },
] as const;

export type OrderKind = (typeof ORDER_KINDS)[number]['value'];

export interface OpenFuturesOrders {
  readonly orders: readonly FuturesOrder[];
  readonly triggers: readonly FuturesTriggerOrder[];
}

export const ordersOfKind = (
  kind: OrderKind,
  { orders, triggers }: OpenFuturesOrders,
): readonly (FuturesOrder | FuturesTriggerOrder)[] =>
  kind === 'limitMarket' ? orders : triggers.filter(kind === 'tpSl' ? isTarget : isPlanned);

export interface OrderListProps {
  /** Kind that is selected when the list opens. By default, each list chooses its own. */
  readonly initialKind?: OrderKind | undefined;
}

/**
 * Counts the orders that the lists show. Orders of kinds that the app doesn't know appear in none.
 */
export const countListedOrders = (openOrders: OpenFuturesOrders): number =>
  ORDER_KINDS.reduce((sum, { value }) => sum + ordersOfKind(value, openOrders).length, 0);

/** Kind that was last selected on the trade page. See also `initialOrderKind`. */
export const selectedOrderKind = createStore<OrderKind>(() => 'limitMarket');

/**
 * Returns the kind to select when the list is opened: the last selected one if it has orders,
 * otherwise the first one that has.
 */
export function initialOrderKind(): OrderKind {
  const last = selectedOrderKind.getState();
  const openOrders = loadedFuturesOrders();
  const kinds = [last, ...ORDER_KINDS.map(({ value }) => value)];
  return kinds.find((kind) => ordersOfKind(kind, openOrders).length > 0) ?? last;
}
