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
import { type NamedOrder, spotOrderText } from './spotOrderTexts';

/**
 * Shows the open orders if any of these is still among them, otherwise the history. A user who
 * doesn't find an order in the history would think that it was cancelled.
 */
async function openListed(orders: readonly Pick<Waiting, 'id'>[]) {
  const ids = orders.map(({ id }) => id);
  const isAnyLeft = await isAnyOrderOpen(ids, openOrders.loadOrThrow);
  return push('/spotOrderScreen', { tab: isAnyLeft ? 'nowOrder' : 'historyOrder' });
}

const FILLED = 2;

/** State of an order when the user cancelled it. */
interface Waiting {
  readonly id: string;
  readonly ctime: number;
  /** Volume filled until then. Missing in attempts stored by older app versions. */
  readonly filled?: string | null;
}

const waitingAs = ({ id, ctime, dealVolume }: SpotOrder): Waiting => ({
  id,
  ctime,
  filled: dealVolume,
});

/**
 * Loads the orders from the history. `isComplete` is false if one of them is still being cancelled
 * or has no record yet.
 */
async function endedOf(orders: readonly Waiting[], symbol: string) {
  const made = orders.map(({ ctime }) => ctime);
  const time = {
    start: new Date(Math.min(...made) - 1000),
    end: new Date(Math.max(...made) + 1000),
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

interface Cancelled extends Waiting {
  readonly symbol: string;
  readonly shown?: Omit<NamedOrder, 'symbol'>;
}

const findCancelled = defineLookUp('cancelledSpotOrder', {
  title: ({ symbol, shown }: Cancelled) =>
    titleWith(
      l10nTranslate('sending_cancelledOrder', { symbol }),
      shown && spotOrderText({ symbol, ...shown }),
    ),
  openRecords: (order) => openListed([order]),
  mayEndOtherwise: true,
  async find({ symbol, ...before }) {
    const [order] = (await endedOf([before], symbol)).ended;
    if (!order) return false;
    if (order.status === FILLED) return { instead: l10nTranslate('trade_filledBefore') };
    // A partly filled order may still be open.
    const hasEnded =
      CANCELLED_STATUSES.includes(order.status) ||
      !(await openOrders.loadOrThrow()).some(({ id }) => id === order.id);
    const more = filledSince(before.filled, order.dealVolume);
    if (!hasEnded || !more) return hasEnded;
    return { instead: filledMeanwhileText(formatCoinAmount(more, baseCoinOf('spot', symbol))) };
  },
});

export const cancelledSpotOrderLookUp = (order: SpotOrder) =>
  findCancelled({
    ...waitingAs(order),
    symbol: order.symbol,
    shown: { side: order.side, price: priceOf(order), volume: order.volume },
  });

interface AllOf {
  /** Empty for all pairs. */
  readonly symbol: string;
  /** Open orders that the app had loaded when the user tapped. */
  readonly orders?: readonly Waiting[];
}

/**
 * Finds out whether all orders that existed when the user tapped are closed, for one pair or for
 * all.
 */
const findNoneLeft = defineLookUp('allCancelledSpotOrders', {
  title: ({ symbol }: AllOf) => titleWith(l10nTranslate('sending_cancelling'), symbol),
  openRecords: ({ orders = [] }) => openListed(orders),
  mayEndOtherwise: true,
  async find({ symbol, orders = [] }, time) {
    const isLeft = (order: SpotOrder) =>
      mayPredateTap(time, order.ctime) && (symbol === '' || order.symbol === symbol);
    if ((await openOrders.loadOrThrow()).some(isLeft)) return false;
    if (orders.length === 0) return true;
    const { ended, isComplete } = await pollUntilRecorded(
      () => endedOf(orders, symbol),
      (seen) => seen.isComplete,
    );
    const before = new Map(orders.map(({ id, filled }) => [id, filled]));
    const fills = ended.flatMap((order) => {
      const volume = filledSince(before.get(order.id), order.dealVolume);
      return volume ? [spotOrderText({ ...order, price: priceOf(order), volume })] : [];
    });
    // An order without a record may have been filled, so the cancellation isn't confirmed yet.
    return fills.length > 0 ? { instead: filledMeanwhileText(...fills) } : isComplete;
  },
});

export function allSpotCancelledLookUp(symbol: string) {
  const isMeant = (order: SpotOrder) => symbol === '' || order.symbol === symbol;
  return findNoneLeft({ symbol, orders: openOrders.get()?.filter(isMeant).map(waitingAs) ?? [] });
}
