import { useState } from 'react';
import { liveLastPrice, useFullTicker } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { triggerDirection } from '@/lib/futures';
import { useHasStoppedChanging } from '@/ui-kit/hooks/useHasStoppedChanging';

/**
 * Returns the direction in which the market price must move to trigger a planned order. Null while
 * that can't be determined.
 */
export const useTriggerDirection = (symbol: string, triggerPrice: string | null) =>
  triggerDirection(
    tryParseDecimal(triggerPrice),
    tryParseDecimal(useFullTicker('future', symbol, liveLastPrice)),
  );

/**
 * Like `useTriggerDirection`, for a trigger price that the user is entering.
 * - `way`: direction at the time when the user typed the price or opened the sheet, as displayed to
 *   them
 * - `isPassed`: whether the market has passed the trigger price since
 * - `turn`: sets `way` to the current direction. `isPassed` stays true for another moment, in which
 *   the user can read it.
 */
export function useTypedTriggerDirection(symbol: string, triggerPrice: string) {
  const now = useTriggerDirection(symbol, triggerPrice);
  const [read, setRead] = useState({ triggerPrice, way: now, isLater: false, turns: 0 });
  const isTurnRead = useHasStoppedChanging(String(read.turns));
  const isTyped = read.triggerPrice !== triggerPrice;
  if (isTyped || (!read.way && now)) {
    setRead({ ...read, triggerPrice, way: now, isLater: !isTyped });
  }
  return {
    way: read.way,
    isPassed: read.way !== now || !isTurnRead,
    /**
     * Whether no market price was known yet when the user typed the trigger price. Unless `way` is
     * displayed, ask the user before sending the order.
     */
    isLater: read.isLater,
    turn: () => setRead({ ...read, way: now, turns: read.turns + 1 }),
  };
}
