import { useHasFuturesAccount } from '@/data/futuresAccount';
import { privateList, usePolledLists } from '@/data/privateLists';
import { anything, lenientList, list, optional, record } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import { futuresPrivateStream } from '@/net/streams';
import { type FuturesOrder, readFuturesOrder } from './FuturesOrder';
import { type FuturesTriggerOrder, readFuturesTriggerOrder } from './FuturesTriggerOrder';

const readOrders = lenientList(readFuturesOrder);
const readTriggers = lenientList(readFuturesTriggerOrder);

const readOrderList = record({ orderList: optional(list(anything), []) });
/** Some messages have them under the name of the other list. */
const readTriggerList = record({
  trigOrderList: optional(readTriggers),
  orderList: optional(readTriggers),
});

const triggersIn = (value: unknown): readonly FuturesTriggerOrder[] => {
  const { trigOrderList, orderList } = readTriggerList(value);
  return trigOrderList ?? orderList ?? [];
};

const MOST = 100;

async function loadOrders(): Promise<readonly FuturesOrder[] | null> {
  const orders: FuturesOrder[] = [];
  for (let page = 1; ; page++) {
    const body = { type: 1, page, limit: MOST };
    const result = await post('/futures/api/order/current_order_list', {
      body,
      read: readOrderList,
    });
    if (!responseIsSuccess(result)) return null;
    const sent = result.data?.orderList ?? [];
    orders.push(...readOrders(sent));
    if (sent.length < MOST) return orders;
  }
}

/** Each message has the whole list, or none where nothing is open. */
export const orderList = privateList<FuturesOrder>({
  stream: futuresPrivateStream,
  channel: 'order',
  merge: (_, { tick }) => readOrders(readOrderList(tick).orderList),
  load: loadOrders,
});

export const triggerOrderList = privateList<FuturesTriggerOrder>({
  stream: futuresPrivateStream,
  channel: 'order_trigger',
  merge: (_, { tick }) => triggersIn(tick),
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

/** Keeps both lists right while the page that calls this is shown. */
export const useLiveFuturesOrders = () =>
  usePolledLists(futuresPrivateStream, [orderList, triggerOrderList], {
    seconds: 1,
    paused: !useHasFuturesAccount(),
  });

/** As far as is known. */
export const openFuturesOrders = () => ({
  orders: orderList.get() ?? [],
  triggers: triggerOrderList.get() ?? [],
});

/** Of either kind, as far as is known. */
export function hasOpenFuturesOrders(): boolean {
  const { orders, triggers } = openFuturesOrders();
  return orders.length + triggers.length > 0;
}
