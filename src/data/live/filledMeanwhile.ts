import { titleWith } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { l10nTranslate } from '@/texts';

/**
 * How much more of an order was filled until it was taken back; null where nothing was, or where an earlier
 * version hasn't written down what had been filled `before`.
 */
export function filledSince(before: string | null | undefined, now: string | null): string | null {
  if (before === undefined) return null;
  const more = toDecimalOrZero(now).minus(toDecimalOrZero(before));
  return more.gt(0) ? more.toFixed() : null;
}

/** "Filled before the cancellation (0.005 BTC)": the rest is canceled. */
export const filledMeanwhile = (...fills: readonly string[]) =>
  titleWith(l10nTranslate('trade_filledMeanwhile'), ...fills);
