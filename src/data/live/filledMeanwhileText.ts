import { titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';

/**
 * Returns the volume that was filled between `before` and `now`, which are the order's total filled
 * volumes. Null if nothing was filled, or if `before` is undefined because an older app version
 * didn't store it.
 */
export function filledSince(before: string | null | undefined, now: string | null): string | null {
  if (before === undefined) return null;
  const filled = toDecimalOrZero(now).minus(toDecimalOrZero(before));
  return filled.gt(0) ? filled.toFixed() : null;
}

/** Formats "Filled before the cancellation (0.005 BTC)", for orders whose rest was cancelled. */
export const filledMeanwhileText = (...fills: readonly string[]) =>
  titleWith(l10nTranslate('trade_filledMeanwhile'), ...fills);
