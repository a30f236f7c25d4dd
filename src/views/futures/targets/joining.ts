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

type Place = Pick<FuturesPosition, 'symbol' | 'orderSide' | 'mergeSplitMode'>;

const areOnOneSide = ({ symbol, side }: Opening, position: Place) =>
  position.symbol === symbol && position.orderSide === side;

/** Whether the position grows by the order when that is filled: separate ones stay alone. */
export const joins = (opening: Opening, position: Place): boolean =>
  areOnOneSide(opening, position) &&
  position.mergeSplitMode === 'merged' &&
  opening.mergeSplitMode !== 'separate';

/** Unless the user has added to one: the order that waits for that doesn't say to which. */
const mayJoin = (opening: Opening, position: Place): boolean =>
  areOnOneSide(opening, position) &&
  position.mergeSplitMode === 'separate' &&
  opening.mergeSplitMode === 'separate';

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
  const positions = useFuturesPositions() ?? [];
  const position = positions.find((one) => joins(opening, one));
  const triggers = useFuturesTriggerOrders() ?? [];
  return { position, replaced: position && wholeTarget(triggers, position, kind) };
}

/** Whether one of these orders may add to a separate position, whose target it then replaces. */
export const useMayJoinOne = (...openings: readonly Opening[]): boolean =>
  (useFuturesPositions() ?? []).some((one) => openings.some((opening) => mayJoin(opening, one)));
