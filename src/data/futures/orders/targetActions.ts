import {
  type CompletePosition,
  marginModeCode,
  type PositionChange,
  positionActionKey,
  separatePositionSize,
  toShownSize,
} from '@/data/futures/account';
import type { Action, LookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import { type FuturesOrder, OrderTypeCode } from './FuturesOrder';
import { TriggerKind } from './FuturesTriggerOrder';
import { orderTargetsLookUp, positionTargetsLookUp } from './targets.lookUp';

export type TargetKind = 'takeProfit' | 'stopLoss';

/** Take profit or stop loss. Prices are decimal strings, volumes whole contracts. */
export interface Target {
  readonly kind: TargetKind;
  readonly triggerPrice: string;
  /** Price that is compared with `triggerPrice`. */
  readonly basis: 'latest' | 'mark';
  /** Null for a market order. */
  readonly price: string | null;
  readonly volume: string;
  /**
   * Whether only `volume` contracts are closed. Otherwise it is the whole position, even if that
   * grows.
   */
  readonly isForPart: boolean;
}

/** Stop that follows the price, and is triggered when the price has come back by `distance`. */
export interface TrailingStop {
  /** Whether `distance` is a price difference or a fraction of the price. */
  readonly type: 'distance' | 'ratio';
  readonly distance: string;
  readonly volume: string;
}

const toRequestItem = (target: Target) => ({
  isBatch: target.isForPart ? 1 : 0,
  triggerType: TriggerKind[target.kind],
  type: target.price === null ? OrderTypeCode.market : OrderTypeCode.goodTillCancelled,
  price: target.price ?? 0,
  volume: target.volume,
  triggerPrice: target.triggerPrice,
  tagPriceTrigger: target.basis === 'mark' ? 1 : 0,
});

const toTrailingRequestItem = ({ type, distance, volume }: TrailingStop) => ({
  triggerType: TriggerKind.trailing,
  trailCallbackType: type === 'ratio' ? 1 : 0,
  trailCallbackRatio: distance,
  type: OrderTypeCode.market,
  price: 0,
  triggerPrice: 0,
  volume,
});

/** Returns all kinds of changes that set targets, of the whole position or of parts of it. */
export const targetChanges = (scope: 'whole' | 'part') =>
  [`${scope} takeProfit`, `${scope} stopLoss`, `${scope} both`] as const satisfies PositionChange[];

/**
 * Returns the keys for setting targets. A stop loss and a take profit don't wait for each other,
 * unless an earlier request sets both: if that request arrived late, it would replace the new
 * target.
 */
function keysOf({ id }: CompletePosition, targets: readonly Target[]) {
  const scope = targets.some(({ isForPart }) => isForPart) ? 'part' : 'whole';
  const keyOf = (set: TargetKind | 'both') => positionActionKey(id, `${scope} ${set}`);
  const [kind = 'stopLoss', other] = new Set(targets.map((target) => target.kind));
  return other
    ? { key: keyOf('both'), awaits: [keyOf(kind), keyOf(other)] }
    : { key: keyOf(kind), awaits: [keyOf('both')] };
}

const CREATE_PATH = '/futures/api/order/condition_create';

function createTargetsAction(
  position: CompletePosition,
  keys: Pick<Action<unknown>, 'key' | 'awaits'>,
  orderList: readonly object[],
  lookUp: LookUp,
): Action<unknown> {
  const { id, contractId, positionType, leverageLevel, orderSide, mergeSplitMode } = position;
  return {
    ...keys,
    path: CREATE_PATH,
    body: {
      contractId,
      positionType: marginModeCode(positionType),
      leverageLevel,
      side: orderSide === 'BUY' ? 'SELL' : 'BUY',
      orderUnit: 2,
      orderList,
      ...(mergeSplitMode === 'separate' && { positionId: id }),
    },
    read: anything,
    lookUp,
  };
}

const positionDetails = (position: CompletePosition) => ({
  positionId: position.id,
  symbol: position.symbol,
  side: position.orderSide,
  shown: { position: separatePositionSize(position) },
});

/**
 * Returns the action that sets targets, either all of them or none. A target for the whole position
 * replaces the previous one.
 */
export const setTargetsAction = (
  position: CompletePosition,
  targets: readonly Target[],
): Action<unknown> =>
  createTargetsAction(
    position,
    keysOf(position, targets),
    targets.map(toRequestItem),
    positionTargetsLookUp({
      ...positionDetails(position),
      targets: targets.map(({ kind, ...target }) => ({
        ...target,
        triggerType: TriggerKind[kind],
        callback: null,
        ...(target.isForPart && { shown: { size: toShownSize(position.symbol, target.volume) } }),
      })),
    }),
  );

export const setTrailingStopAction = (
  position: CompletePosition,
  stop: TrailingStop,
): Action<unknown> => {
  const target = {
    triggerType: TriggerKind.trailing,
    triggerPrice: null,
    basis: null,
    callback: stop.distance,
    isForPart: true,
    volume: stop.volume,
    shown: { isShare: stop.type === 'ratio', size: toShownSize(position.symbol, stop.volume) },
  };
  const lookUp = positionTargetsLookUp({ ...positionDetails(position), targets: [target] });
  const key = positionActionKey(position.id, 'trailingStop');
  return createTargetsAction(position, { key }, [toTrailingRequestItem(stop)], lookUp);
};

/**
 * Returns separate keys for adding and removing targets, as one may follow the other immediately.
 * With the same key, the second action would be ignored as a double tap.
 */
export const orderTargetKeys = (orderId: string) => ({
  attach: `targets ${orderId}`,
  detach: `removed targets ${orderId}`,
});

/**
 * Returns the action that adds targets to an open order. They move to its position when the order
 * is filled.
 */
export const addOrderTargetsAction = (
  order: FuturesOrder,
  targets: readonly Target[],
): Action<unknown> => ({
  key: orderTargetKeys(order.id).attach,
  path: CREATE_PATH,
  body: {
    contractId: order.contractId,
    side: order.side === 'BUY' ? 'SELL' : 'BUY',
    orderId: order.id,
    orderList: targets.map(toRequestItem),
  },
  read: anything,
  lookUp: orderTargetsLookUp({
    orderId: order.id,
    symbol: order.symbol,
    ...Object.fromEntries(
      targets.map(({ kind, triggerPrice, basis }) => [kind, { price: triggerPrice, basis }]),
    ),
  }),
});

/** Returns the action that removes targets from an open order. */
export const removeOrderTargetsAction = (
  order: FuturesOrder,
  kinds: readonly TargetKind[],
): Action<unknown> => ({
  key: orderTargetKeys(order.id).detach,
  path: '/futures/api/order/order_cancel_v2',
  body: {
    masterOrderId: order.id,
    isConditionOrder: true,
    triggerTypes: (['takeProfit', 'stopLoss'] as const)
      .filter((kind) => kinds.includes(kind))
      .map((kind) => TriggerKind[kind])
      .join(),
  },
  read: anything,
  lookUp: orderTargetsLookUp({
    orderId: order.id,
    symbol: order.symbol,
    ...Object.fromEntries(kinds.map((kind) => [kind, null])),
  }),
});
