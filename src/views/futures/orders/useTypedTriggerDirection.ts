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
 * - `direction`: direction when the user typed the price or opened the sheet, as displayed to them
 * - `isPassed`: whether the market has passed the trigger price since
 * - `updateDirection`: sets `direction` to the current one. `isPassed` stays true for another
 *   moment, in which the user can read the new direction.
 */
export function useTypedTriggerDirection(symbol: string, triggerPrice: string) {
  const currentDirection = useTriggerDirection(symbol, triggerPrice);
  const [displayed, setDisplayed] = useState({
    triggerPrice,
    direction: currentDirection,
    isDirectionLate: false,
    updates: 0,
  });
  const hasReadUpdate = useHasStoppedChanging(String(displayed.updates));
  const isEdited = displayed.triggerPrice !== triggerPrice;
  if (isEdited || (!displayed.direction && currentDirection)) {
    setDisplayed({
      ...displayed,
      triggerPrice,
      direction: currentDirection,
      isDirectionLate: !isEdited,
    });
  }
  return {
    direction: displayed.direction,
    isPassed: displayed.direction !== currentDirection || !hasReadUpdate,
    /**
     * Whether `direction` wasn't known yet when the user typed the trigger price. Forms that don't
     * display `direction` must then ask for confirmation before they send the order.
     */
    isDirectionLate: displayed.isDirectionLate,
    updateDirection: () =>
      setDisplayed({ ...displayed, direction: currentDirection, updates: displayed.updates + 1 }),
  };
}
