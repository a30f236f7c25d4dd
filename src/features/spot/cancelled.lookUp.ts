import {
  BEING_CANCELLED,
  CANCELLED,
  filledMeanwhile,
  filledSince,
  isStillWaiting,
  untilWritten,
} from '@/data/live';
import { baseCoinOf } from '@/data/markets';
import { lookUp, mayBeBefore, titleWith } from '@/data/sending';
import { allOpenOrders, findInHistory, openOrders, type SpotOrder } from '@/data/spot';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type NamedOrder, wordsOf } from './orderWords';

/** Whoever finds no order among those that have ended takes it for cancelled: it may still wait. */
async function openListed(orders: readonly Pick<Waiting, 'id'>[]) {
  const ids = orders.map(({ id }) => id);
  const isAnyLeft = await isStillWaiting(ids, openOrders.loadOrThrow);
  return push('/spotOrderScreen', { tab: isAnyLeft ? 'nowOrder' : 'historyOrder' });
}

const FILLED = 2;

/** An order as it was when it was taken back. */
interface Waiting {
  readonly id: string;
  readonly ctime: number;
  /** How much of it was filled; an earlier version hasn't written it down. */
  readonly filled?: string | null;
}

const waitingAs = ({ id, ctime, dealVolume }: SpotOrder): Waiting => ({
  id,
  ctime,
  filled: dealVolume,
});

/** What the history says of them; not complete where one is still being cancelled, or written down. */
async function endedOf(orders: readonly Waiting[], symbol: string) {
  const made = orders.map(({ ctime }) => ctime);
  const time = {
    start: new Date(Math.min(...made) - 1000),
    end: new Date(Math.max(...made) + 1000),
  };
  const ids = orders.map(({ id }) => id);
  const found = await findInHistory({ ...allOpenOrders, ...time, symbol, status: 'all' }, ids);
  const ended = found.filter(({ status }) => status !== BEING_CANCELLED);
  return { ended, isComplete: ended.length === ids.length };
}

/** Records of those at market have one of 0. */
const priceOf = ({ price }: SpotOrder) => (toDecimalOrZero(price).isZero() ? null : price);

interface Cancelled extends Waiting {
  readonly symbol: string;
  readonly shown?: Omit<NamedOrder, 'symbol'>;
}

const findCancelled = lookUp('cancelledSpotOrder', {
  title: ({ symbol, shown }: Cancelled) =>
    titleWith(
      l10nTranslate('sending_cancelledOrder', { symbol }),
      shown && wordsOf({ symbol, ...shown }),
    ),
  openRecords: (order) => openListed([order]),
  mayEndOtherwise: true,
  async find({ symbol, ...before }) {
    const [order] = (await endedOf([before], symbol)).ended;
    if (!order) return false;
    if (order.status === FILLED) return { instead: l10nTranslate('trade_filledBefore') };
    // One that is filled in part may still wait.
    const hasEnded =
      CANCELLED.includes(order.status) ||
      !(await openOrders.loadOrThrow()).some(({ id }) => id === order.id);
    const more = filledSince(before.filled, order.dealVolume);
    if (!hasEnded || !more) return hasEnded;
    return { instead: filledMeanwhile(formatSum(more, baseCoinOf('spot', symbol))) };
  },
});

export const findOneCancelled = (order: SpotOrder) =>
  findCancelled({
    ...waitingAs(order),
    symbol: order.symbol,
    shown: { side: order.side, price: priceOf(order), volume: order.volume },
  });

interface AllOf {
  /** Empty for all pairs. */
  readonly symbol: string;
  /** Those that the user had been told of. */
  readonly orders?: readonly Waiting[];
}

/** Whether all orders of a pair, or of all pairs, that were there before are gone. */
const findNoneLeft = lookUp('allCancelledSpotOrders', {
  title: ({ symbol }: AllOf) => titleWith(l10nTranslate('sending_cancelling'), symbol),
  openRecords: ({ orders = [] }) => openListed(orders),
  mayEndOtherwise: true,
  async find({ symbol, orders = [] }, time) {
    const isLeft = (order: SpotOrder) =>
      mayBeBefore(time, order.ctime) && (symbol === '' || order.symbol === symbol);
    if ((await openOrders.loadOrThrow()).some(isLeft)) return false;
    if (orders.length === 0) return true;
    const { ended, isComplete } = await untilWritten(
      () => endedOf(orders, symbol),
      (seen) => seen.isComplete,
    );
    const before = new Map(orders.map(({ id, filled }) => [id, filled]));
    const fills = ended.flatMap((order) => {
      const volume = filledSince(before.get(order.id), order.dealVolume);
      return volume ? [wordsOf({ ...order, price: priceOf(order), volume })] : [];
    });
    // What has no record may have been filled as well.
    return fills.length > 0 ? { instead: filledMeanwhile(...fills) } : isComplete;
  },
});

export function findAllCancelled(symbol: string) {
  const isMeant = (order: SpotOrder) => symbol === '' || order.symbol === symbol;
  return findNoneLeft({ symbol, orders: openOrders.get()?.filter(isMeant).map(waitingAs) ?? [] });
}
