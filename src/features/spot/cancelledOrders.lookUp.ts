import {
  CANCELLED_STATUSES,
  CANCELLING_STATUS,
  filledMeanwhileText,
  filledSince,
  isAnyOrderOpen,
  pollUntilRecorded,
} from '@/data/live';
import { baseCoinOf } from '@/data/markets';
import { defineLookUp, mayPredateTap, titleWith } from '@/data/sending';
import { defaultOpenOrderFilter, findInHistory, openOrders, type SpotOrder } from '@/data/spot';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCoinAmount } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type OrderDescription, spotOrderText } from './spotOrderTexts';

/**
 * Opens the list of open orders if any of these orders is still open, otherwise the order history.
 * Users who don't find an open order in the history would think that it was cancelled.
 */
async function openSpotRecordsPage(orders: readonly Pick<OrderSnapshot, 'id'>[]) {
  const ids = orders.map(({ id }) => id);
  const isAnyOpen = await isAnyOrderOpen(ids, openOrders.loadOrThrow);
  return push('/spotOrderScreen', { tab: isAnyOpen ? 'nowOrder' : 'historyOrder' });
}

const FILLED = 2;

/** State of an order when the user cancelled it. */
interface OrderSnapshot {
  readonly id: string;
  readonly ctime: number;
  /** Volume filled until then. Missing in attempts stored by older app versions. */
  readonly filled?: string | null;
}

const snapshotOf = ({ id, ctime, dealVolume }: SpotOrder): OrderSnapshot => ({
  id,
  ctime,
  filled: dealVolume,
});

/**
 * Loads the orders from the history. `isComplete` is false if one of them is still being cancelled
 * or has no record yet.
 */
async function fetchEndedOrders(orders: readonly OrderSnapshot[], symbol: string) {
  const creationTimes = orders.map(({ ctime }) => ctime);
  const time = {
    start: new Date(Math.min(...creationTimes) - 1000),
    end: new Date(Math.max(...creationTimes) + 1000),
  };
  const ids = orders.map(({ id }) => id);
  const found = await findInHistory(
    { ...defaultOpenOrderFilter, ...time, symbol, status: 'all' },
    ids,
  );
  const ended = found.filter(({ status }) => status !== CANCELLING_STATUS);
  return { ended, isComplete: ended.length === ids.length };
}

/** Returns null for market orders. Their records have a price of 0. */
const priceOf = ({ price }: SpotOrder) => (toDecimalOrZero(price).isZero() ? null : price);

interface CancelledOrder extends OrderSnapshot {
  readonly symbol: string;
  readonly shown?: Omit<OrderDescription, 'symbol'>;
}

const cancelledOrderLookUp = defineLookUp('cancelledSpotOrder', {
  title: ({ symbol, shown }: CancelledOrder) =>
    titleWith(
      l10nTranslate('sending_cancelledOrder', { symbol }),
      shown && spotOrderText({ symbol, ...shown }),
    ),
  openRecords: (order) => openSpotRecordsPage([order]),
  canOutcomeChange: true,
  async find({ symbol, ...before }) {
    const [order] = (await fetchEndedOrders([before], symbol)).ended;
    if (!order) return false;
    if (order.status === FILLED) return { deviationText: l10nTranslate('trade_filledBefore') };
    // A partly filled order may still be open.
    const hasEnded =
      CANCELLED_STATUSES.includes(order.status) ||
      !(await openOrders.loadOrThrow()).some(({ id }) => id === order.id);
    const newlyFilled = filledSince(before.filled, order.dealVolume);
    if (!hasEnded || !newlyFilled) return hasEnded;
    return {
      deviationText: filledMeanwhileText(formatCoinAmount(newlyFilled, baseCoinOf('spot', symbol))),
    };
  },
});

export const cancelledSpotOrderLookUp = (order: SpotOrder) =>
  cancelledOrderLookUp({
    ...snapshotOf(order),
    symbol: order.symbol,
    shown: { side: order.side, price: priceOf(order), volume: order.volume },
  });

interface CancelledOrders {
  /** Empty for all pairs. */
  readonly symbol: string;
  /** Open orders that the app had loaded when the user tapped. */
  readonly orders?: readonly OrderSnapshot[];
}

/**
 * Finds out whether all orders that existed when the user tapped are closed, for one pair or for
 * all.
 */
const allCancelledLookUp = defineLookUp('allCancelledSpotOrders', {
  title: ({ symbol }: CancelledOrders) => titleWith(l10nTranslate('sending_cancelling'), symbol),
  openRecords: ({ orders = [] }) => openSpotRecordsPage(orders),
  canOutcomeChange: true,
  async find({ symbol, orders = [] }, time) {
    const isStillOpen = (order: SpotOrder) =>
      mayPredateTap(time, order.ctime) && (symbol === '' || order.symbol === symbol);
    if ((await openOrders.loadOrThrow()).some(isStillOpen)) return false;
    if (orders.length === 0) return true;
    const { ended, isComplete } = await pollUntilRecorded(
      () => fetchEndedOrders(orders, symbol),
      (result) => result.isComplete,
    );
    const before = new Map(orders.map(({ id, filled }) => [id, filled]));
    const fills = ended.flatMap((order) => {
      const volume = filledSince(before.get(order.id), order.dealVolume);
      return volume ? [spotOrderText({ ...order, price: priceOf(order), volume })] : [];
    });
    // An order without a record may have been filled, so the cancellation isn't confirmed yet.
    return fills.length > 0 ? { deviationText: filledMeanwhileText(...fills) } : isComplete;
  },
});

export function allSpotCancelledLookUp(symbol: string) {
  const matchesPair = (order: SpotOrder) => symbol === '' || order.symbol === symbol;
  return allCancelledLookUp({
    symbol,
    orders: openOrders.get()?.filter(matchesPair).map(snapshotOf) ?? [],
  });
}
