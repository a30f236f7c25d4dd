import { lookUp } from '@/data/sending';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type FuturesOrder, type FuturesOrderBase, OrderCode, OrderStatus } from './FuturesOrder';
import type { FuturesOrderRequest } from './FuturesOrderRequest';
import { type FuturesTriggerOrder, isTriggerOrder, TriggerKind } from './FuturesTriggerOrder';
import type { OrderChange } from './OrderChange';
import { orderList, triggerOrderList } from './openOrders';
import { fetchFuturesOrderHistory } from './orderHistory';

const MOST_LISTED = 100;

const openRecords = () => push('/futures/history', { tab: 'current' });

/** Of market orders the records may name another volume. */
interface Placed {
  readonly contractId: number;
  readonly opens: boolean;
  readonly buys: boolean;
  /** Null at market. */
  readonly price: string | null;
  readonly volume: string | null;
  /** What a planned order waits for. */
  readonly triggerPrice: string | null;
}

const plain = (number: string | null) => String(toDecimalOrZero(number));

const markOf = ({ contractId, opens, buys, price, volume }: Omit<Placed, 'triggerPrice'>) =>
  toDecimalOrZero(price).isZero()
    ? [contractId, opens, buys].join(' ')
    : [contractId, opens, buys, plain(price), plain(volume)].join(' ');

const markOfOrder = ({ type, ...order }: FuturesOrderBase & { readonly type: number }) =>
  markOf({
    ...order,
    price: type === OrderCode.market ? null : order.price,
    opens: order.open === 'OPEN',
    buys: order.side === 'BUY',
  });

const findPlaced = lookUp('futuresOrder', {
  title: () => l10nTranslate('sending_futuresOrder'),
  openRecords,
  async find(placed: Placed, since) {
    const [open, waiting, { data }] = await Promise.all([
      orderList.load(),
      triggerOrderList.load(),
      fetchFuturesOrderHistory(1, MOST_LISTED, placed.contractId),
    ]);
    const planned = (waiting ?? []).filter(({ triggerPrice }) =>
      isSame(triggerPrice, placed.triggerPrice),
    );
    const orders = [...(open ?? []), ...(data?.orderList ?? []), ...planned];
    return orders
      .filter((order) => (order.ctime ?? 0) >= since && markOfOrder(order) === markOf(placed))
      .map(({ id }) => id);
  },
});

export const findOrder = (request: FuturesOrderRequest) => {
  const { contractId, open, buy, price, volume, triggerPrice = null } = request;
  const isAtMarket = toDecimalOrZero(price).isZero();
  return findPlaced({
    contractId,
    opens: open,
    buys: buy,
    price: isAtMarket ? null : price,
    volume: isAtMarket ? null : volume,
    triggerPrice,
  });
};

/** The whole of both lists; throws where the exchange doesn't tell. */
async function openNow(): Promise<readonly (FuturesOrder | FuturesTriggerOrder)[]> {
  const lists = await Promise.all([orderList.load(), triggerOrderList.load()]);
  return lists.flatMap((orders) => {
    if (!orders) throw new Error('open orders unknown');
    return [...orders];
  });
}

async function orderInHistory(id: string, contractId: number) {
  const { data } = await fetchFuturesOrderHistory(1, MOST_LISTED, contractId);
  return data?.orderList.find((order) => order.id === id);
}

interface Named {
  readonly id: string;
  readonly contractId: number;
}

export const findCancelled = lookUp('cancelledFuturesOrder', {
  title: () => l10nTranslate('sending_cancelling'),
  openRecords,
  async find({ id, contractId }: Named) {
    if ((await openNow()).some((order) => order.id === id)) return false;
    const isFilled = (await orderInHistory(id, contractId))?.status === OrderStatus.filled;
    return isFilled ? { instead: l10nTranslate('trade_filledBefore') } : true;
  },
});

/** Whatever was open when all orders were cancelled, of one contract or of all. */
export const findNoneLeft = lookUp('allCancelledFuturesOrders', {
  title: () => l10nTranslate('sending_cancelling'),
  openRecords,
  find: async ({ contractId }: { readonly contractId: number | null }, since) =>
    (await openNow()).every(
      (order) =>
        (order.ctime ?? 0) >= since || (contractId !== null && order.contractId !== contractId),
    ),
});

const isSame = (one: string | null, other: string | null) =>
  toDecimalOrZero(one).eq(toDecimalOrZero(other));

const hasCome = (order: FuturesOrder | FuturesTriggerOrder | undefined, change: OrderChange) =>
  order !== undefined &&
  isSame(order.price, change.price) &&
  isSame(order.volume, change.volume) &&
  (!isTriggerOrder(order) || isSame(order.triggerPrice, change.triggerPrice));

interface Changed extends Named {
  readonly symbol: string;
  readonly isPlanned: boolean;
  readonly change: OrderChange;
}

export const findChanged = lookUp('changedFuturesOrder', {
  title: ({ symbol }: Changed) => l10nTranslate('sending_orderChange', { symbol }),
  openRecords,
  async find({ id, contractId, isPlanned, change }) {
    const orders = await (isPlanned ? triggerOrderList : orderList).load();
    if (!orders) throw new Error('open orders unknown');
    const open = orders.find((one) => one.id === id);
    if (open || isPlanned) return hasCome(open, change);
    // The new price may have filled it at once.
    return hasCome(await orderInHistory(id, contractId), change);
  },
});

interface PositionTargets {
  readonly symbol: string;
  readonly positionId: string;
  /** Of the position: its targets are on the other one. */
  readonly side: string;
  readonly targets: readonly {
    readonly triggerType: number;
    /** Null for a stop that follows the price. */
    readonly triggerPrice: string | null;
    readonly callback: string | null;
    /** One for the whole position takes the place of the last, others stand side by side. */
    readonly isForPart: boolean;
  }[];
}

/** They are set together or not at all, so the first one tells. */
export const findTargets = lookUp('positionTargets', {
  title: ({ symbol }: PositionTargets) => l10nTranslate('sending_targets', { symbol }),
  openRecords,
  async find({ positionId, side, targets: [first] }, since) {
    const waiting = await triggerOrderList.load();
    if (!waiting) throw new Error('trigger orders unknown');
    const alike = waiting
      .filter((order) => order.positionId === positionId && order.side !== side)
      .filter((order) => order.triggerType === first?.triggerType)
      .filter((order) =>
        first?.triggerType === TriggerKind.trailing
          ? isEqual(order.trailCallbackRatio, first.callback)
          : isEqual(order.triggerPrice, first?.triggerPrice ?? null),
      );
    if (!first?.isForPart) return alike.length > 0;
    return alike.filter((order) => (order.ctime ?? 0) >= since).map((order) => order.id);
  },
});

const isEqual = (one: string | null, other: string | null) => {
  const [value, wanted] = [tryParseDecimal(one), tryParseDecimal(other)];
  return value !== null && wanted !== null && value.eq(wanted);
};

interface AttachedTargets {
  readonly symbol: string;
  readonly orderId: string;
  /** What it shall have; null for none. Only what is named is looked at. */
  readonly takeProfit?: string | null;
  readonly stopLoss?: string | null;
}

export const findAttached = lookUp('orderTargets', {
  title: ({ symbol }: AttachedTargets) => l10nTranslate('sending_targets', { symbol }),
  openRecords,
  async find({ orderId, takeProfit, stopLoss }) {
    const order = (await orderList.load())?.find((one) => one.id === orderId);
    if (!order) throw new Error('order unknown');
    const { takerProfitTrigger = null, stopLossTrigger = null } = order.otoOrder ?? {};
    const holds = (now: string | null, wanted: string | null | undefined) =>
      wanted === undefined || (wanted === null ? !now : isEqual(now, wanted));
    return holds(takerProfitTrigger, takeProfit) && holds(stopLossTrigger, stopLoss);
  },
});
