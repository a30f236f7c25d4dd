import {
  codeOfMargin,
  type PositionChange,
  positionKey,
  separateSize,
  sizeOf,
  type WholePosition,
} from '@/data/futures/account';
import type { Action, LookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import type { FuturesOrder } from './FuturesOrder';
import { TriggerKind } from './FuturesTriggerOrder';
import { findAttached, findTargets } from './targets.lookUp';

export type TargetKind = 'takeProfit' | 'stopLoss';

/** One price to wait for. Prices are decimal texts, volumes whole contracts. */
export interface Target {
  readonly kind: TargetKind;
  readonly triggerPrice: string;
  /** Which price is compared with it. */
  readonly basis: 'latest' | 'mark';
  /** Null closes at market. */
  readonly price: string | null;
  readonly volume: string;
  /** For these contracts only; otherwise for the whole position, as large as it will be. */
  readonly isForPart: boolean;
}

/** A stop that follows the price and fires when it has come back by `distance`. */
export interface TrailingStop {
  /** A price, or a share of it. */
  readonly type: 'distance' | 'ratio';
  readonly distance: string;
  readonly volume: string;
}

const itemOf = (target: Target) => ({
  isBatch: target.isForPart ? 1 : 0,
  triggerType: TriggerKind[target.kind],
  type: target.price === null ? 2 : 1,
  price: target.price ?? 0,
  volume: target.volume,
  triggerPrice: target.triggerPrice,
  tagPriceTrigger: target.basis === 'mark' ? 1 : 0,
});

const trailingItemOf = ({ type, distance, volume }: TrailingStop) => ({
  triggerType: TriggerKind.trailing,
  trailCallbackType: type === 'ratio' ? 1 : 0,
  trailCallbackRatio: distance,
  type: 2,
  price: 0,
  triggerPrice: 0,
  volume,
});

/** All that sets targets of the whole position, or for parts of it. */
export const targetChanges = (scope: 'whole' | 'part') =>
  [`${scope} takeProfit`, `${scope} stopLoss`, `${scope} both`] as const satisfies PositionChange[];

/**
 * A stop loss doesn't wait for a lost take profit. Where both were set with one tap it does: a late one
 * would take its place.
 */
function keysOf({ id }: WholePosition, targets: readonly Target[]) {
  const scope = targets.some(({ isForPart }) => isForPart) ? 'part' : 'whole';
  const keyOf = (set: TargetKind | 'both') => positionKey(id, `${scope} ${set}`);
  const [kind = 'stopLoss', other] = new Set(targets.map((target) => target.kind));
  return other
    ? { key: keyOf('both'), awaits: [keyOf(kind), keyOf(other)] }
    : { key: keyOf(kind), awaits: [keyOf('both')] };
}

const CREATE = '/futures/api/order/condition_create';

function setting(
  position: WholePosition,
  keys: Pick<Action<unknown>, 'key' | 'awaits'>,
  orderList: readonly object[],
  find: LookUp,
): Action<unknown> {
  const { id, contractId, positionType, leverageLevel, orderSide, mergeSplitMode } = position;
  return {
    ...keys,
    path: CREATE,
    body: {
      contractId,
      positionType: codeOfMargin(positionType),
      leverageLevel,
      side: orderSide === 'BUY' ? 'SELL' : 'BUY',
      orderUnit: 2,
      orderList,
      ...(mergeSplitMode === 'separate' && { positionId: id }),
    },
    read: anything,
    find,
  };
}

const marksOf = (position: WholePosition) => ({
  positionId: position.id,
  symbol: position.symbol,
  side: position.orderSide,
  shown: { position: separateSize(position) },
});

/** They are set together or not at all. One for the whole position takes the place of the last. */
export const settingTargets = (
  position: WholePosition,
  targets: readonly Target[],
): Action<unknown> =>
  setting(
    position,
    keysOf(position, targets),
    targets.map(itemOf),
    findTargets({
      ...marksOf(position),
      targets: targets.map(({ kind, ...target }) => ({
        ...target,
        triggerType: TriggerKind[kind],
        callback: null,
        ...(target.isForPart && { shown: { size: sizeOf(position.symbol, target.volume) } }),
      })),
    }),
  );

export const settingTrailingStop = (
  position: WholePosition,
  stop: TrailingStop,
): Action<unknown> => {
  const target = {
    triggerType: TriggerKind.trailing,
    triggerPrice: null,
    basis: null,
    callback: stop.distance,
    isForPart: true,
    volume: stop.volume,
    shown: { isShare: stop.type === 'ratio', size: sizeOf(position.symbol, stop.volume) },
  };
  const find = findTargets({ ...marksOf(position), targets: [target] });
  const key = positionKey(position.id, 'trailingStop');
  return setting(position, { key }, [trailingItemOf(stop)], find);
};

/** The one may follow the other at once: under the same key it would pass for a second tap. */
export const orderTargetKeys = (orderId: string) => ({
  attach: `targets ${orderId}`,
  detach: `removed targets ${orderId}`,
});

/** For an order that waits: they go over to its position when it is filled. */
export const attachingTargets = (
  order: FuturesOrder,
  targets: readonly Target[],
): Action<unknown> => ({
  key: orderTargetKeys(order.id).attach,
  path: CREATE,
  body: {
    contractId: order.contractId,
    side: order.side === 'BUY' ? 'SELL' : 'BUY',
    orderId: order.id,
    orderList: targets.map(itemOf),
  },
  read: anything,
  find: findAttached({
    orderId: order.id,
    symbol: order.symbol,
    ...Object.fromEntries(
      targets.map(({ kind, triggerPrice, basis }) => [kind, { price: triggerPrice, basis }]),
    ),
  }),
});

/** Takes such targets back. */
export const detachingTargets = (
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
  find: findAttached({
    orderId: order.id,
    symbol: order.symbol,
    ...Object.fromEntries(kinds.map((kind) => [kind, null])),
  }),
});
