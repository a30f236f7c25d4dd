import { type FuturesPosition, useFuturesPositions } from '@/data/futures/account';
import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isTargetOf,
  type TargetKind,
  TriggerKind,
  useFuturesTriggerOrders,
} from '@/data/futures/orders';

/** What an order that opens says of where it goes. */
export type Opening = Pick<FuturesOrder, 'symbol' | 'side' | 'mergeSplitMode'>;

/** Whether the position grows by the order when that is filled: separate ones stay alone. */
export const joins = (
  { symbol, side, mergeSplitMode }: Opening,
  position: Pick<FuturesPosition, 'symbol' | 'orderSide' | 'mergeSplitMode'>,
): boolean =>
  position.symbol === symbol &&
  position.orderSide === side &&
  position.mergeSplitMode === 'merged' &&
  mergeSplitMode !== 'separate';

/** The target of that kind which covers the whole position, whatever is added later. */
export const wholeTarget = (
  triggers: readonly FuturesTriggerOrder[],
  position: FuturesPosition,
  kind: TargetKind,
): FuturesTriggerOrder | undefined =>
  triggers.find(
    (order) =>
      isTargetOf(position)(order) && !order.isBatch && order.triggerType === TriggerKind[kind],
  );

/**
 * The position that an order joins, and the target whose place is taken by one of the order's own that is
 * for the whole position.
 */
export function useJoined(opening: Opening, kind: TargetKind) {
  const position = useFuturesPositions()?.find((one) => joins(opening, one));
  const triggers = useFuturesTriggerOrders() ?? [];
  return { position, replaced: position && wholeTarget(triggers, position, kind) };
}
