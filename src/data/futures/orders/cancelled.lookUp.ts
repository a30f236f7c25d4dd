import { sizeOf, sizeText } from '@/data/futures/account';
import { BEING_CANCELLED, filledMeanwhile, filledSince, untilWritten } from '@/data/live';
import { lookUp, mayBeBefore, titleWith } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { type FuturesOrder, OrderStatus } from './FuturesOrder';
import { type FuturesTriggerOrder, isTriggerOrder } from './FuturesTriggerOrder';
import { openFuturesOrders, openNow } from './openOrders';
import { findEndedOrders, findEndedTriggers, TriggerStatus } from './orderHistory';
import { openListed } from './orderPages';
import { cancellationTitle, orderWords, type ShownOrder, shownOrder, targetText } from './titles';

/** An order as it was when it was taken back. */
interface Waiting {
  readonly id: string;
  /** In milliseconds; an earlier version hasn't written it down. */
  readonly ctime?: number | null;
  /**
   * How many of its contracts were filled. Missing where it waits for a price before anything is, and where an
   * earlier version has written it down.
   */
  readonly filled?: string | null;
}

const waitingAs = (order: FuturesOrder | FuturesTriggerOrder): Waiting => ({
  id: order.id,
  ctime: order.ctime,
  ...(!isTriggerOrder(order) && { filled: order.dealVolume }),
});

interface Cancelled extends Waiting {
  readonly contractId: number;
  readonly shown?: ShownOrder;
}

const findCancelled = lookUp('cancelledFuturesOrder', {
  title: ({ shown }: Cancelled) =>
    shown ? cancellationTitle(shown) : l10nTranslate('sending_cancelling'),
  openRecords: ({ id, shown }) => openListed(shown?.listed ?? null, [id]),
  mayEndOtherwise: true,
  async find({ contractId, ...waiting }) {
    const { ended, triggers } = await endedOf([waiting], contractId);
    const [order, trigger] = [ended[0], triggers[0]];
    if (order?.status === OrderStatus.filled) {
      return { instead: l10nTranslate('trade_filledBefore') };
    }
    const isOver = order?.status === OrderStatus.cancelled;
    if (!isOver && (await openNow()).some(({ id }) => id === waiting.id)) return false;
    if (order) {
      if (order.status === BEING_CANCELLED) return false;
      const more = filledSince(waiting.filled, order.dealVolume);
      return !more || { instead: filledMeanwhile(sizeText(sizeOf(order.symbol, more))) };
    }
    if (trigger?.status === TriggerStatus.triggered) {
      return { instead: l10nTranslate('trade_triggeredBefore') };
    }
    // A record comes some moments after the end: without one it may have been filled.
    return trigger !== undefined;
  },
});

export const findOneCancelled = (order: FuturesOrder | FuturesTriggerOrder) =>
  findCancelled({ ...waitingAs(order), contractId: order.contractId, shown: shownOrder(order) });

interface AllOf {
  readonly contractId: number | null;
  /** Those that the user had been told of. */
  readonly orders?: readonly Waiting[];
  /** The symbol of that contract. */
  readonly shown?: string;
}

/** "Buy 0.0124 BTC at 80,000", "Stop loss 78,000 BTCUSDT" */
function wordsOf(ended: FuturesOrder | FuturesTriggerOrder): string {
  const { symbol, target, order } = shownOrder(ended);
  if (target) return `${targetText(target)} ${symbol}`;
  return order ? orderWords(order)[0] : symbol;
}

/** What the history says of them; not complete where one is still being cancelled, or written down. */
async function endedOf(orders: readonly Waiting[], contractId: number | undefined) {
  // Of an earlier version nobody knows which kind it was.
  const idsOf = (isPlain: boolean) =>
    orders
      .filter(({ ctime, filled }) => ctime === undefined || (filled !== undefined) === isPlain)
      .map(({ id }) => id);
  const made = Math.min(...orders.map(({ ctime }) => ctime ?? 0));
  const [ended, triggers] = await Promise.all([
    findEndedOrders(contractId, idsOf(true), made),
    findEndedTriggers(contractId, idsOf(false), made),
  ]);
  const isComplete =
    ended.length + triggers.length === orders.length &&
    ended.every(({ status }) => status !== BEING_CANCELLED);
  return { ended, triggers, isComplete };
}

/** Whatever was open when all orders were cancelled, of one contract or of all. */
const findNoneLeft = lookUp('allCancelledFuturesOrders', {
  title: ({ shown }: AllOf) => titleWith(l10nTranslate('sending_cancelling'), shown),
  openRecords: ({ orders = [] }) =>
    openListed(
      null,
      orders.map(({ id }) => id),
    ),
  mayEndOtherwise: true,
  async find({ contractId, orders = [] }, time) {
    const isLeft = (order: FuturesOrder | FuturesTriggerOrder) =>
      mayBeBefore(time, order.ctime) && (contractId === null || order.contractId === contractId);
    if ((await openNow()).some(isLeft)) return false;
    const { ended, triggers, isComplete } = await untilWritten(
      () => endedOf(orders, contractId ?? undefined),
      (seen) => seen.isComplete,
    );
    const before = new Map(orders.map(({ id, filled }) => [id, filled]));
    const fills = ended.flatMap((order) => {
      const volume = filledSince(before.get(order.id), order.dealVolume);
      return volume ? [wordsOf({ ...order, volume })] : [];
    });
    const fired = triggers.filter(({ status }) => status === TriggerStatus.triggered).map(wordsOf);
    const told = [
      ...(fills.length > 0 ? [filledMeanwhile(...fills)] : []),
      ...(fired.length > 0 ? [titleWith(l10nTranslate('trade_triggeredMeanwhile'), ...fired)] : []),
    ];
    // What has no record may have been filled as well.
    return told.length > 0
      ? { instead: told.join(l10nTranslate('assets_listSeparator')) }
      : isComplete;
  },
});

export function findAllCancelled(contractId: number | null, symbol: string) {
  const { orders, triggers } = openFuturesOrders();
  const isMeant = (order: FuturesOrder | FuturesTriggerOrder) =>
    order.isNamed && (contractId === null || order.contractId === contractId);
  const known = [...orders, ...triggers].filter(isMeant).map(waitingAs);
  return findNoneLeft({ contractId, orders: known, shown: symbol });
}
