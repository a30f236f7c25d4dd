import { sizeText, toShownSize } from '@/data/futures/account';
import {
  CANCELLING_STATUS,
  filledMeanwhileText,
  filledSince,
  pollUntilRecorded,
} from '@/data/live';
import { defineLookUp, mayPredateTap, titleWith } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { type FuturesOrder, OrderStatus } from './FuturesOrder';
import { type FuturesTriggerOrder, isTriggerOrder } from './FuturesTriggerOrder';
import { findEndedOrders, findEndedTriggerOrders, TriggerStatus } from './futuresOrderHistoryQuery';
import { fetchOpenFuturesOrders, loadedFuturesOrders } from './openOrders';
import { openPageWithOrders } from './orderPages';
import {
  cancellationTitle,
  orderTitleParts,
  type ShownOrder,
  targetText,
  toShownOrder,
} from './titles';

/** Order as it was when the user cancelled it. */
interface OrderBefore {
  readonly id: string;
  /** In milliseconds. Undefined if an earlier app version stored the attempt. */
  readonly ctime?: number | null;
  /**
   * Number of contracts that had been filled. Undefined for trigger orders, and if an earlier app
   * version stored the attempt.
   */
  readonly filled?: string | null;
}

const toOrderBefore = (order: FuturesOrder | FuturesTriggerOrder): OrderBefore => ({
  id: order.id,
  ctime: order.ctime,
  ...(!isTriggerOrder(order) && { filled: order.dealVolume }),
});

interface CancelledOrder extends OrderBefore {
  readonly contractId: number;
  readonly shown?: ShownOrder;
}

const cancelledOrderLookUp = defineLookUp('cancelledFuturesOrder', {
  title: ({ shown }: CancelledOrder) =>
    shown ? cancellationTitle(shown) : l10nTranslate('sending_cancelling'),
  openRecords: ({ id, shown }) => openPageWithOrders(shown?.listed ?? null, [id]),
  canOutcomeChange: true,
  async find({ contractId, ...orderBefore }) {
    const { ended, triggers } = await findInHistory([orderBefore], contractId);
    const [order, trigger] = [ended[0], triggers[0]];
    if (order?.status === OrderStatus.filled) {
      return { deviationText: l10nTranslate('trade_filledBefore') };
    }
    const isCancelled = order?.status === OrderStatus.cancelled;
    if (!isCancelled && (await fetchOpenFuturesOrders()).some(({ id }) => id === orderBefore.id))
      return false;
    if (order) {
      if (order.status === CANCELLING_STATUS) return false;
      const newlyFilled = filledSince(orderBefore.filled, order.dealVolume);
      return (
        !newlyFilled || {
          deviationText: filledMeanwhileText(sizeText(toShownSize(order.symbol, newlyFilled))),
        }
      );
    }
    if (trigger?.status === TriggerStatus.triggered) {
      return { deviationText: l10nTranslate('trade_triggeredBefore') };
    }
    // The exchange adds an order to the history a moment after its end. Without that record, the
    // order may have been filled instead.
    return trigger !== undefined;
  },
});

export const cancelledFuturesOrderLookUp = (order: FuturesOrder | FuturesTriggerOrder) =>
  cancelledOrderLookUp({
    ...toOrderBefore(order),
    contractId: order.contractId,
    shown: toShownOrder(order),
  });

interface AllCancelled {
  readonly contractId: number | null;
  /** Orders that were open at the time of the tap, as far as the app knew. */
  readonly orders?: readonly OrderBefore[];
  /** Symbol of the contract. */
  readonly shown?: string;
}

/** Formats "Buy 0.0124 BTC at 80,000" or "Stop loss 78,000 BTCUSDT". */
function orderDescription(ended: FuturesOrder | FuturesTriggerOrder): string {
  const { symbol, target, order } = toShownOrder(ended);
  if (target) return `${targetText(target)} ${symbol}`;
  return order ? orderTitleParts(order)[0] : symbol;
}

/**
 * Looks up the orders in the history. `isComplete` is false while an order is missing there, or is
 * still being cancelled.
 */
async function findInHistory(orders: readonly OrderBefore[], contractId: number | undefined) {
  // Only standard orders have `filled`. Earlier app versions stored neither field, so look for
  // their orders in both histories.
  const idsOf = (kind: 'standard' | 'trigger') =>
    orders
      .filter(
        ({ ctime, filled }) =>
          ctime === undefined || (filled === undefined ? 'trigger' : 'standard') === kind,
      )
      .map(({ id }) => id);
  const oldestPlacedAt = Math.min(...orders.map(({ ctime }) => ctime ?? 0));
  const [ended, triggers] = await Promise.all([
    findEndedOrders(contractId, idsOf('standard'), oldestPlacedAt),
    findEndedTriggerOrders(contractId, idsOf('trigger'), oldestPlacedAt),
  ]);
  const isComplete =
    ended.length + triggers.length === orders.length &&
    ended.every(({ status }) => status !== CANCELLING_STATUS);
  return { ended, triggers, isComplete };
}

/** Finds out whether all orders were cancelled, of one contract or of all. */
const allCancelledLookUp = defineLookUp('allCancelledFuturesOrders', {
  title: ({ shown }: AllCancelled) => titleWith(l10nTranslate('sending_cancelling'), shown),
  openRecords: ({ orders = [] }) =>
    openPageWithOrders(
      null,
      orders.map(({ id }) => id),
    ),
  canOutcomeChange: true,
  async find({ contractId, orders = [] }, time) {
    const isStillOpen = (order: FuturesOrder | FuturesTriggerOrder) =>
      mayPredateTap(time, order.ctime) && (contractId === null || order.contractId === contractId);
    if ((await fetchOpenFuturesOrders()).some(isStillOpen)) return false;
    const { ended, triggers, isComplete } = await pollUntilRecorded(
      () => findInHistory(orders, contractId ?? undefined),
      (result) => result.isComplete,
    );
    const filledBefore = new Map(orders.map(({ id, filled }) => [id, filled]));
    const fills = ended.flatMap((order) => {
      const volume = filledSince(filledBefore.get(order.id), order.dealVolume);
      return volume ? [orderDescription({ ...order, volume })] : [];
    });
    const triggered = triggers
      .filter(({ status }) => status === TriggerStatus.triggered)
      .map(orderDescription);
    const messages = [
      ...(fills.length > 0 ? [filledMeanwhileText(...fills)] : []),
      ...(triggered.length > 0
        ? [titleWith(l10nTranslate('trade_triggeredMeanwhile'), ...triggered)]
        : []),
    ];
    // An order that isn't in the history yet may have been filled too.
    return messages.length > 0
      ? { deviationText: messages.join(l10nTranslate('assets_listSeparator')) }
      : isComplete;
  },
});

export function allFuturesCancelledLookUp(contractId: number | null, symbol: string) {
  const { orders, triggers } = loadedFuturesOrders();
  const isAffected = (order: FuturesOrder | FuturesTriggerOrder) =>
    order.hasOrderId && (contractId === null || order.contractId === contractId);
  const affectedOrders = [...orders, ...triggers].filter(isAffected).map(toOrderBefore);
  return allCancelledLookUp({ contractId, orders: affectedOrders, shown: symbol });
}
