import type { OptionalDecimal } from './nullableDecimals';

/** Direction in which the last price has to move to trigger an order. */
export type TriggerDirection = 'rise' | 'fall';

/** Returns null if a price is unknown, or if both are the same. */
export function triggerDirection(
  trigger: OptionalDecimal,
  last: OptionalDecimal,
): TriggerDirection | null {
  if (!trigger || !last || trigger.eq(last)) return null;
  return trigger.gt(last) ? 'rise' : 'fall';
}
