import { type FuturesPosition, useFuturesPositions } from '@/data/futures/account';
import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isTargetOf,
  type TargetKind,
  TriggerKind,
  useFuturesTriggerOrders,
} from '@/data/futures/orders';

/** Fields that determine which position an opening order adds to. */
export type OpeningOrder = Pick<FuturesOrder, 'symbol' | 'side' | 'mergeSplitMode'>;

type PositionKey = Pick<FuturesPosition, 'symbol' | 'orderSide' | 'mergeSplitMode'>;

const haveSameSymbolAndSide = ({ symbol, side }: OpeningOrder, position: PositionKey) =>
  position.symbol === symbol && position.orderSide === side;

/**
 * Returns whether the order adds to this position when it is filled. Always false for separate
 * positions: see `mayIncrease`.
 */
export const addsToPosition = (order: OpeningOrder, position: PositionKey): boolean =>
  haveSameSymbolAndSide(order, position) &&
  position.mergeSplitMode === 'merged' &&
  order.mergeSplitMode !== 'separate';

/**
 * Returns whether the order might add to this separate position. The user chooses which separate
 * position an order adds to, but the open order doesn't contain that choice.
 */
const mayIncrease = (order: OpeningOrder, position: PositionKey): boolean =>
  haveSameSymbolAndSide(order, position) &&
  position.mergeSplitMode === 'separate' &&
  order.mergeSplitMode === 'separate';

/** Returns the target of this kind that covers the whole position, including later additions. */
export const findWholePositionTarget = (
  triggerOrders: readonly FuturesTriggerOrder[],
  position: FuturesPosition,
  kind: TargetKind,
): FuturesTriggerOrder | undefined =>
  triggerOrders.find(
    (order) =>
      isTargetOf(position)(order) && !order.isBatch && order.triggerType === TriggerKind[kind],
  );

/**
 * Returns the position that an order adds to. `replaced` is the position's current target, which
 * the order replaces if it has a target for the whole position.
 */
export function useIncreasedPosition(order: OpeningOrder, kind: TargetKind) {
  const positions = useFuturesPositions() ?? [];
  const position = positions.find((candidate) => addsToPosition(order, candidate));
  const triggerOrders = useFuturesTriggerOrders() ?? [];
  return { position, replaced: position && findWholePositionTarget(triggerOrders, position, kind) };
}

/** Returns whether one of these orders might add to a separate position, and replace its target. */
export const useMayIncreasePosition = (...orders: readonly OpeningOrder[]): boolean =>
  (useFuturesPositions() ?? []).some((position) =>
    orders.some((order) => mayIncrease(order, position)),
  );
