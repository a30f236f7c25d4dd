import { type ShownSize, separatePositionText, sizeText } from '@/data/futures/account';
import { defineLookUp, isCreatedWithin, titleWith } from '@/data/sending';
import type { DateRange } from '@/lib/dates';
import { tryParseDecimal } from '@/lib/decimal';
import { formatCoinAmount } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { type FuturesTriggerOrder, TriggerKind } from './FuturesTriggerOrder';
import { orderList, triggerOrderList } from './openOrders';
import { showOpenOrders } from './orderPages';
import { type NamedTarget, targetRemovalTitle, targetText } from './titles';

/** Returns false if a value is missing, even if both are. */
const areSetAndEqual = (one: string | null, other: string | null) => {
  const [value, otherValue] = [tryParseDecimal(one), tryParseDecimal(other)];
  return value !== null && otherValue !== null && value.eq(otherValue);
};

type Basis = FuturesTriggerOrder['tagPriceTrigger'];

interface RequestedTarget {
  readonly triggerType: number;
  /** Null for a trailing stop. */
  readonly triggerPrice: string | null;
  readonly basis: Basis | null;
  /** How far the price must come back to trigger a trailing stop. Null for other targets. */
  readonly callback: string | null;
  /** Null for a market order. */
  readonly price?: string | null;
  /**
   * A target for the whole position replaces the previous one. Targets for parts don't replace each
   * other.
   */
  readonly isForPart: boolean;
  readonly volume: string;
  readonly shown?: {
    /** Whether `callback` is a fraction of the price. */
    readonly isShare?: boolean;
    /** Size of the part. */
    readonly size?: ShownSize | undefined;
  };
}

interface PositionTargets {
  readonly symbol: string;
  readonly positionId: string;
  /** Side of the position. Its targets are on the opposite side. */
  readonly side: string;
  readonly targets: readonly RequestedTarget[];
  /** Size of a separate position, to tell it apart from others. */
  readonly shown?: { readonly position?: ShownSize | undefined };
}

const matchesTarget = (order: FuturesTriggerOrder, requested: RequestedTarget) =>
  order.triggerType === requested.triggerType &&
  (requested.triggerType === TriggerKind.trailing
    ? areSetAndEqual(order.trailCallbackRatio, requested.callback)
    : areSetAndEqual(order.triggerPrice, requested.triggerPrice) &&
      order.tagPriceTrigger === requested.basis &&
      order.isBatch === requested.isForPart) &&
  (!requested.isForPart || areSetAndEqual(order.volume, requested.volume));

/**
 * Returns a function that finds the records of a target. Each request creates new records, so
 * ignore those from before the tap.
 */
async function createRecordFinder({ positionId, side }: PositionTargets, time: DateRange) {
  const newTargets = (await triggerOrderList.loadOrThrow())
    .filter((order) => order.positionId === positionId && order.side !== side)
    .filter(({ ctime }) => isCreatedWithin(time, ctime));
  return (requested: RequestedTarget) =>
    newTargets.filter((order) => matchesTarget(order, requested)).map(({ id }) => id);
}

/** Formats "Take profit 82,000, Stop loss 78,000 BTCUSDT". */
const targetsTitle = (symbol: string, targets: readonly NamedTarget[]) =>
  targets.length > 0
    ? `${targets.map(targetText).join(l10nTranslate('assets_listSeparator'))} ${symbol}`
    : l10nTranslate('sending_targets', { symbol });

type Terms = Partial<Pick<RequestedTarget, 'price' | 'basis'>>;

/**
 * Formats what differs from the default, a market order that is triggered by the last price: "Order
 * price 77,900".
 */
const termsOf = (targets: readonly Terms[]) =>
  new Set(
    targets.flatMap(({ price, basis }) => [
      price ? `${l10nTranslate('trade_orderPrice')} ${formatCoinAmount(price)}` : null,
      basis === 'mark' ? l10nTranslate('trade_markPrice') : null,
    ]),
  );

export const positionTargetsLookUp = defineLookUp('positionTargets', {
  title: ({ symbol, targets, shown: details }: PositionTargets) =>
    titleWith(
      targetsTitle(
        symbol,
        targets.map(({ shown, ...target }) => ({ ...target, ...shown })),
      ),
      ...new Set(targets.map(({ shown }) => sizeText(shown?.size))),
      separatePositionText(details?.position),
      ...termsOf(targets),
    ),
  openRecords: () => showOpenOrders('tpSl'),
  async find(requested, time) {
    const { targets } = requested;
    const found = targets.map(await createRecordFinder(requested, time));
    if (targets.length === 0 || found.some((ids) => ids.length === 0)) return false;
    if (targets.some(({ isForPart }) => !isForPart)) return true;
    // Targets for parts don't replace each other, so each request has created one record for every
    // target. Return the records of a single target: one for each request.
    return found.reduce((shortest, ids) => (ids.length < shortest.length ? ids : shortest));
  },
});

interface AttachedTarget {
  readonly price: string;
  readonly basis: Basis;
}

interface AttachedTargets {
  readonly symbol: string;
  readonly orderId: string;
  /**
   * Requested take profit and stop loss. Null if it is to be removed, undefined if it doesn't
   * change.
   */
  readonly takeProfit?: AttachedTarget | null;
  readonly stopLoss?: AttachedTarget | null;
}

const basisOf = (code: number | null): Basis => (code === 1 ? 'mark' : 'latest');

/** Returns whether an order has the requested take profit, or the requested stop loss. */
function isAsRequested(
  price: string | null | undefined,
  basisCode: number | null | undefined,
  requested: AttachedTarget | null | undefined,
): boolean {
  if (requested === undefined) return true;
  if (requested === null) return !price;
  return (
    areSetAndEqual(price ?? null, requested.price) && basisOf(basisCode ?? null) === requested.basis
  );
}

function attachedTitle({ symbol, takeProfit, stopLoss }: AttachedTargets): string {
  const requestedTargets = [
    { triggerType: TriggerKind.takeProfit, target: takeProfit },
    { triggerType: TriggerKind.stopLoss, target: stopLoss },
  ].filter(({ target }) => target !== undefined);
  const targets = requestedTargets.map(({ triggerType, target }) => ({
    triggerType,
    triggerPrice: target?.price ?? null,
  }));
  // `price` is the trigger price here, which is already in the title: these targets are always
  // market orders.
  const terms = requestedTargets.map(({ target }) => (target ? { basis: target.basis } : {}));
  return requestedTargets.some(({ target }) => target)
    ? titleWith(targetsTitle(symbol, targets), ...termsOf(terms))
    : targetRemovalTitle(symbol, targets);
}

export const orderTargetsLookUp = defineLookUp('orderTargets', {
  title: attachedTitle,
  openRecords: () => showOpenOrders('limitMarket'),
  async find({ orderId, takeProfit, stopLoss }) {
    const order = (await orderList.loadOrThrow()).find((openOrder) => openOrder.id === orderId);
    if (!order) throw new Error('The order is not in the list of open orders');
    const attached = order.otoOrder;
    return (
      isAsRequested(
        attached?.takerProfitTrigger,
        attached?.takerProfitTagPriceTrigger,
        takeProfit,
      ) && isAsRequested(attached?.stopLossTrigger, attached?.stopLossTagPriceTrigger, stopLoss)
    );
  },
});
