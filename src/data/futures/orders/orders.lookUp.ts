import { knownSymbols } from '@/data/markets';
import { lookUp } from '@/data/sending';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type FuturesOrder, type FuturesOrderBase, OrderCode, OrderStatus } from './FuturesOrder';
import type { FuturesOrderRequest } from './FuturesOrderRequest';
import {
  type FuturesTriggerOrder,
  isPlanned,
  isTriggerOrder,
  TriggerKind,
} from './FuturesTriggerOrder';
import type { OrderChange } from './OrderChange';
import { orderList, triggerOrderList } from './openOrders';
import { fetchEndedOrders, fetchEndedTriggers, TriggerStatus } from './orderHistory';

const openRecords = () => push('/futures/history', { tab: 'current' });
/** Where orders are that no longer wait. */
const openHistory = () => push('/futures/history', { tab: 'history' });

/** Of market orders the records may name another volume. */
interface Placed {
  readonly contractId: number;
  /** Missing in what earlier versions have written down. */
  readonly symbol?: string;
  readonly opens: boolean;
  readonly buys: boolean;
  /** Null at market. */
  readonly price: string | null;
  readonly volume: string | null;
  /** What a planned order waits for. */
  readonly triggerPrice: string | null;
}

const plain = (number: string | null) => String(toDecimalOrZero(number));

type Mark = Omit<Placed, 'triggerPrice' | 'symbol'>;

const markOf = ({ contractId, opens, buys, price, volume }: Mark) =>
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
  title: ({ symbol = '' }: Placed) => l10nTranslate('sending_futuresOrder', { symbol }).trim(),
  openRecords: ({ price, triggerPrice }) => (price || triggerPrice ? openRecords() : openHistory()),
  async find(placed, since) {
    const orders = await (placed.triggerPrice === null
      ? ordersOf(placed.contractId)
      : plansOf(placed.contractId, placed.triggerPrice));
    return orders
      .filter((order) => (order.ctime ?? 0) >= since && markOfOrder(order) === markOf(placed))
      .map(({ id }) => id);
  },
});

/** Those that wait and those that have ended. */
const ordersOf = async (contractId: number) =>
  (await Promise.all([orderList.loadOrThrow(), fetchEndedOrders(contractId)])).flat();

async function plansOf(contractId: number, triggerPrice: string) {
  const lists = await Promise.all([triggerOrderList.loadOrThrow(), fetchEndedTriggers(contractId)]);
  return lists
    .flat()
    .filter((order) => isPlanned(order) && isSame(order.triggerPrice, triggerPrice));
}

const symbolOf = (contractId: number) =>
  [...knownSymbols('future').values()].find(({ record }) => record.id === contractId)?.symbol ?? '';

export const findOrder = (request: FuturesOrderRequest) => {
  const { contractId, open, buy, price, volume, triggerPrice = null } = request;
  const isAtMarket = toDecimalOrZero(price).isZero();
  return findPlaced({
    contractId,
    symbol: symbolOf(contractId),
    opens: open,
    buys: buy,
    price: isAtMarket ? null : price,
    volume: isAtMarket ? null : volume,
    triggerPrice,
  });
};

/** Of both kinds. */
async function openNow(): Promise<readonly (FuturesOrder | FuturesTriggerOrder)[]> {
  const lists = await Promise.all([orderList.loadOrThrow(), triggerOrderList.loadOrThrow()]);
  return lists.flat();
}

interface Named {
  readonly id: string;
  readonly contractId: number;
}

export const findCancelled = lookUp('cancelledFuturesOrder', {
  title: () => l10nTranslate('sending_cancelling'),
  openRecords: openHistory,
  async find({ id, contractId }: Named) {
    const isMeant = (order: { readonly id: string }) => order.id === id;
    if ((await openNow()).some(isMeant)) return false;
    const order = (await fetchEndedOrders(contractId)).find(isMeant);
    if (order?.status === OrderStatus.filled) {
      return { instead: l10nTranslate('trade_filledBefore') };
    }
    const trigger = order ? undefined : (await fetchEndedTriggers(contractId)).find(isMeant);
    return trigger?.status === TriggerStatus.triggered
      ? { instead: l10nTranslate('trade_triggeredBefore') }
      : true;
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
    const orders = await (isPlanned ? triggerOrderList : orderList).loadOrThrow();
    const open = orders.find((one) => one.id === id);
    if (open) return hasCome(open, change);
    // The new price may have filled it at once.
    const ended = await (isPlanned ? fetchEndedTriggers : fetchEndedOrders)(contractId);
    return hasCome(
      ended.find((one) => one.id === id),
      change,
    );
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
    readonly basis: FuturesTriggerOrder['tagPriceTrigger'] | null;
    readonly callback: string | null;
    /** One for the whole position takes the place of the last, others stand side by side. */
    readonly isForPart: boolean;
    readonly volume: string;
  }[];
}

/** They are set together or not at all, so the first one tells. */
export const findTargets = lookUp('positionTargets', {
  title: ({ symbol }: PositionTargets) => l10nTranslate('sending_targets', { symbol }),
  openRecords,
  async find({ positionId, side, targets: [first] }, since) {
    if (!first) return false;
    const alike = (await triggerOrderList.loadOrThrow())
      .filter((order) => order.positionId === positionId && order.side !== side)
      .filter((order) => order.triggerType === first.triggerType)
      .filter((order) =>
        first.triggerType === TriggerKind.trailing
          ? isEqual(order.trailCallbackRatio, first.callback)
          : isEqual(order.triggerPrice, first.triggerPrice) &&
            order.tagPriceTrigger === first.basis &&
            order.isBatch === first.isForPart,
      );
    if (!first.isForPart) return alike.length > 0;
    return alike
      .filter(({ ctime, volume }) => (ctime ?? 0) >= since && isEqual(volume, first.volume))
      .map(({ id }) => id);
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
    const order = (await orderList.loadOrThrow()).find((one) => one.id === orderId);
    if (!order) throw new Error('order unknown');
    const { takerProfitTrigger = null, stopLossTrigger = null } = order.otoOrder ?? {};
    const holds = (now: string | null, wanted: string | null | undefined) =>
      wanted === undefined || (wanted === null ? !now : isEqual(now, wanted));
    return holds(takerProfitTrigger, takeProfit) && holds(stopLossTrigger, stopLoss);
  },
});
