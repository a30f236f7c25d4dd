import { createStore } from 'zustand/vanilla';
import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isPlanned,
  isTarget,
  openFuturesOrders,
} from '@/data/futures/orders';

/** Orders by what they wait for, in the order in which they are offered. */
export const ORDER_KINDS = [
  { value: 'limitMarket', text: 'trade_limitSplitMarket' },
  { value: 'tpSl', text: 'trade_tpsl' },
  { value: 'plan', text: 'trade_orderTypeTrigger' },
] as const;

export type OrderKind = (typeof ORDER_KINDS)[number]['value'];

export interface WaitingOrders {
  readonly orders: readonly FuturesOrder[];
  readonly triggers: readonly FuturesTriggerOrder[];
}

export const ordersOfKind = (
  kind: OrderKind,
  { orders, triggers }: WaitingOrders,
): readonly (FuturesOrder | FuturesTriggerOrder)[] =>
  kind === 'limitMarket' ? orders : triggers.filter(kind === 'tpSl' ? isTarget : isPlanned);

/** What a list of orders takes. */
export interface OrderListProps {
  /** The kind with which it begins, where somebody looks for one. */
  readonly first?: OrderKind | undefined;
}

/** The exchange may have kinds of its own, which no list shows. */
export const countListed = (waiting: WaitingOrders): number =>
  ORDER_KINDS.reduce((sum, { value }) => sum + ordersOfKind(value, waiting).length, 0);

/** The kind that the trade page lists; the records of open orders begin with it. */
export const listedKind = createStore<OrderKind>(() => 'limitMarket');

/** Whoever opens the list sees something, if there is anything: at best of the kind that he saw last. */
export function kindToOpen(): OrderKind {
  const last = listedKind.getState();
  const waiting = openFuturesOrders();
  const kinds = [last, ...ORDER_KINDS.map(({ value }) => value)];
  return kinds.find((kind) => ordersOfKind(kind, waiting).length > 0) ?? last;
}
