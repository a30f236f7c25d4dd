import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { positionList, reloadFuturesBalance } from '@/data/futures/account';
import { privateList, usePolledLists } from '@/data/live';
import { everyRecord, type RecordSource } from '@/data/paging';
import { anything, isRecord, lenientList, list, optional, optionalRecord } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import { futuresPrivateStream } from '@/net/streams';
import { useHasFuturesAccount } from '@/session';
import { type FuturesOrder, readFuturesOrder } from './FuturesOrder';
import {
  type FuturesTriggerOrder,
  isPlanned,
  isTarget,
  readFuturesTriggerOrder,
} from './FuturesTriggerOrder';

/**
 * Removes duplicates. An order appears twice if it moves to the next page while the pages are being
 * loaded.
 */
const removeDuplicates = <T extends { readonly id: string }>(
  orders: readonly T[],
): readonly T[] => [...new Map(orders.map((order) => [order.id, order])).values()];

/** Number of orders that can't be read. Their contract and kind are unknown. */
const unreadable = { orders: 0, triggers: 0 };

const readOrders = lenientList(readFuturesOrder, (count) => {
  unreadable.orders = count;
});
const readTriggers = lenientList(readFuturesTriggerOrder, (count) => {
  unreadable.triggers = count;
});

const readOrderList = optionalRecord({ orderList: optional(list(anything), []) });
/** Some messages contain the trigger orders under the name of the other list. */
const readTriggerList = optionalRecord({
  trigOrderList: optional(readTriggers),
  orderList: optional(readTriggers),
});

const triggersIn = (value: unknown): readonly FuturesTriggerOrder[] => {
  const { trigOrderList, orderList } = readTriggerList(value);
  return removeDuplicates(trigOrderList ?? orderList ?? []);
};

/**
 * Open orders as the exchange sends them. Only the complete list is parsed, with `readOrders`, so
 * that it counts all unreadable orders.
 */
const rawOrders: RecordSource<unknown> = {
  path: '/futures/api/order/current_order_list',
  request: ({ page, size: limit }) => ({ body: { type: 1, page, limit } }),
  listField: 'orderList',
  read: (rawOrder) => rawOrder,
  size: 100,
};

async function loadOrders(): Promise<readonly FuturesOrder[]> {
  const records: unknown[] = [];
  for await (const order of everyRecord(rawOrders)) records.push(order);
  return removeDuplicates(readOrders(records));
}

/**
 * Each message contains the complete list, or no list if there are no open orders. A message
 * without a record changes nothing.
 */
export const orderList = privateList<FuturesOrder>({
  stream: futuresPrivateStream,
  channel: 'order',
  merge: (_, { tick }) => (isRecord(tick) ? readOrders(readOrderList(tick).orderList) : null),
  load: () => loadOrders().catch(() => null),
});

export const triggerOrderList = privateList<FuturesTriggerOrder>({
  stream: futuresPrivateStream,
  channel: 'order_trigger',
  merge: (_, { tick }) => (isRecord(tick) ? triggersIn(tick) : null),
  async load() {
    const result = await post('/futures/api/order/trigger_order_list', {
      body: {},
      read: triggersIn,
    });
    return responseIsSuccess(result) ? (result.data ?? []) : null;
  },
});

/** Returns the open limit and market orders, newest first. Undefined until they are loaded. */
export const useOpenFuturesOrders = orderList.use;

/**
 * Returns planned orders (`isPlanned`), and take profits, stop losses and trailing stops
 * (`isTarget`).
 */
export const useFuturesTriggerOrders = triggerOrderList.use;

export const reloadFuturesOrders = () =>
  Promise.all([orderList.reload(), triggerOrderList.reload()]);

/** Returns whether the orders couldn't be loaded, and a function that tries again. */
export function useFuturesOrdersRetry() {
  const haveFailed = [orderList.useHasFailed(), triggerOrderList.useHasFailed()];
  return { hasFailed: haveFailed.includes(true), retry: reloadFuturesOrders };
}

/**
 * Keeps the open orders, and the balance that changes with them, up to date while the calling page
 * is displayed.
 */
export function useLiveFuturesOrders() {
  const client = useQueryClient();
  const hasAccount = useHasFuturesAccount();
  useEffect(() => {
    if (!hasAccount) return;
    return orderList.follow(() => void reloadFuturesBalance(client));
  }, [hasAccount, client]);
  usePolledLists(futuresPrivateStream, [orderList, triggerOrderList], {
    seconds: 1,
    paused: !hasAccount,
  });
}

/** Returns the orders that are already loaded, without a request. */
export const loadedFuturesOrders = () => ({
  orders: orderList.get() ?? [],
  triggers: triggerOrderList.get() ?? [],
});

/** Fetches all open orders of both kinds. Throws if that fails. */
export async function fetchOpenFuturesOrders(): Promise<
  readonly (FuturesOrder | FuturesTriggerOrder)[]
> {
  const lists = await Promise.all([orderList.loadOrThrow(), triggerOrderList.loadOrThrow()]);
  return lists.flat();
}

/**
 * Returns the number of open orders, of one contract or of all. Null if a list isn't loaded or
 * contains orders that can't be read.
 */
export function countFuturesOrders(contractId?: number) {
  const [orders, triggers] = [orderList.get(), triggerOrderList.get()];
  if (!orders || !triggers || unreadable.orders + unreadable.triggers > 0) return null;
  const isCounted = (order: FuturesOrder | FuturesTriggerOrder) =>
    contractId === undefined || order.contractId === contractId;
  return {
    orders: [...orders, ...triggers.filter(isPlanned)].filter(isCounted).length,
    targets: triggers.filter(isTarget).filter(isCounted).length,
  };
}

/** Returns whether any of the loaded orders is open, without a request. */
export function hasOpenFuturesOrders(): boolean {
  const { orders, triggers } = loadedFuturesOrders();
  return orders.length + triggers.length > 0;
}

/** Fetches from the exchange whether there are open positions or orders. Null if that fails. */
export async function fetchHasOpenPositionsOrOrders(): Promise<boolean | null> {
  const lists = await Promise.all([positionList.load(), orderList.load(), triggerOrderList.load()]);
  if (lists.some((list) => list && list.length > 0)) return true;
  return lists.includes(null) ? null : false;
}
