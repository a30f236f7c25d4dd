import { type DecimalInput, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { formatCompact, formatDecimal } from '@/lib/numbers';

/** By the gain itself: one of less than a cent is still one. */
export function gainColour(gain: DecimalInput): string {
  const value = tryParseDecimal(gain);
  if (!value || value.isZero()) return 'text-secondary';
  return value.gt(0) ? 'text-rise' : 'text-fall';
}

/** In charts a day without a loss counts as a gain. */
export const dayColour = (gain: DecimalInput) =>
  toDecimalOrZero(gain).lt(0) ? 'text-fall' : 'text-rise';

const signed =
  (format: (value: DecimalInput) => string) =>
  (gain: DecimalInput, unit = ''): string => {
    const value = tryParseDecimal(gain);
    return value ? `${value.gt(0) ? '+' : ''}${format(value)}${unit}` : '--';
  };

/** "+1,234.56 USDT" */
export const gainText = signed((value) => formatDecimal(value, 2));

/** "+1.23K USD", where there is little room. */
export const shortGainText = signed((value) => formatCompact(value));

/** "+2.41%", of a rate in percent. */
export const rateText = (rate: DecimalInput) => gainText(rate, '%');
export const shortRateText = (rate: DecimalInput) => shortGainText(rate, '%');
