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

/** An order that moves to the next page while pages are asked for comes twice. */
const eachOnce = <T extends { readonly id: string }>(orders: readonly T[]): readonly T[] => [
  ...new Map(orders.map((order) => [order.id, order])).values(),
];

/** Orders that the app can't read: nobody knows of which contract or kind they are. */
const unreadable = { orders: 0, triggers: 0 };

const readOrders = lenientList(readFuturesOrder, (leftOut) => {
  unreadable.orders = leftOut;
});
const readTriggers = lenientList(readFuturesTriggerOrder, (leftOut) => {
  unreadable.triggers = leftOut;
});

const readOrderList = optionalRecord({ orderList: optional(list(anything), []) });
/** Some messages have them under the name of the other list. */
const readTriggerList = optionalRecord({
  trigOrderList: optional(readTriggers),
  orderList: optional(readTriggers),
});

const triggersIn = (value: unknown): readonly FuturesTriggerOrder[] => {
  const { trigOrderList, orderList } = readTriggerList(value);
  return eachOnce(trigOrderList ?? orderList ?? []);
};

/** As they were sent: what can't be read is counted in the whole list. */
const sentOrders: RecordSource<unknown> = {
  path: '/futures/api/order/current_order_list',
  ask: ({ page, size: limit }) => ({ body: { type: 1, page, limit } }),
  list: 'orderList',
  read: (sent) => sent,
  size: 100,
};

async function loadOrders(): Promise<readonly FuturesOrder[]> {
  const sent: unknown[] = [];
  for await (const order of everyRecord(sentOrders)) sent.push(order);
  return eachOnce(readOrders(sent));
}

/** Each message has the whole list, or none where nothing is open. One that holds no record changes nothing. */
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

/** Limit and market orders that wait, the newest first; undefined until they are known. */
export const useOpenFuturesOrders = orderList.use;

/** Planned orders and targets: `isPlanned`, `isTarget`. */
export const useFuturesTriggerOrders = triggerOrderList.use;

export const reloadFuturesOrders = () =>
  Promise.all([orderList.reload(), triggerOrderList.reload()]);

/** While orders aren't known: whether asking for them was in vain, and another try. */
export function useFailedFuturesOrders() {
  const haveFailed = [orderList.useHasFailed(), triggerOrderList.useHasFailed()];
  return { hasFailed: haveFailed.includes(true), retry: reloadFuturesOrders };
}

/** Keeps both lists, and the balance that orders move, right while the page that calls this is shown. */
export function useLiveFuturesOrders() {
  const client = useQueryClient();
  const isOpen = useHasFuturesAccount();
  useEffect(() => {
    if (!isOpen) return;
    return orderList.follow(() => void reloadFuturesBalance(client));
  }, [isOpen, client]);
  usePolledLists(futuresPrivateStream, [orderList, triggerOrderList], {
    seconds: 1,
    paused: !isOpen,
  });
}

/** As far as is known. */
export const openFuturesOrders = () => ({
  orders: orderList.get() ?? [],
  triggers: triggerOrderList.get() ?? [],
});

/** Of both kinds, as the exchange says now. Throws where it doesn't. */
export async function openNow(): Promise<readonly (FuturesOrder | FuturesTriggerOrder)[]> {
  const lists = await Promise.all([orderList.loadOrThrow(), triggerOrderList.loadOrThrow()]);
  return lists.flat();
}

/** How many wait, of one contract where it is given. Null while that can't be told of both lists. */
export function countFuturesOrders(contractId?: number) {
  const [orders, triggers] = [orderList.get(), triggerOrderList.get()];
  if (!orders || !triggers || unreadable.orders + unreadable.triggers > 0) return null;
  const isMeant = (order: FuturesOrder | FuturesTriggerOrder) =>
    contractId === undefined || order.contractId === contractId;
  return {
    orders: [...orders, ...triggers.filter(isPlanned)].filter(isMeant).length,
    targets: triggers.filter(isTarget).filter(isMeant).length,
  };
}

/** Of either kind, as far as is known. */
export function hasOpenFuturesOrders(): boolean {
  const { orders, triggers } = openFuturesOrders();
  return orders.length + triggers.length > 0;
}

/**
 * Whether there are positions or orders of any kind: asks the exchange, for who has to know for sure.
 * Null: no answer.
 */
export async function findsFuturesInUse(): Promise<boolean | null> {
  const lists = await Promise.all([positionList.load(), orderList.load(), triggerOrderList.load()]);
  if (lists.some((list) => list && list.length > 0)) return true;
  return lists.includes(null) ? null : false;
}
