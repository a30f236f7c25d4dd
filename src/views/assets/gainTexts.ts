import { type DecimalInput, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { formatCompact, formatDecimal } from '@/lib/numbers';

/**
 * Returns the class that colours a profit or loss. Pass the exact value: even less than a cent is
 * coloured.
 */
export function gainColour(gain: DecimalInput): string {
  const value = tryParseDecimal(gain);
  if (!value || value.isZero()) return 'text-secondary';
  return value.gt(0) ? 'text-rise' : 'text-fall';
}

/** Like `gainColour`, for charts, where a day with neither profit nor loss counts as a profit. */
export const chartGainColour = (gain: DecimalInput) =>
  toDecimalOrZero(gain).lt(0) ? 'text-fall' : 'text-rise';

const signed =
  (format: (value: DecimalInput) => string) =>
  (gain: DecimalInput, suffix = ''): string => {
    const value = tryParseDecimal(gain);
    return value ? `${value.gt(0) ? '+' : ''}${format(value)}${suffix}` : '--';
  };

/** Formats a profit or loss as "+1,234.56 USDT". */
export const gainText = signed((value) => formatDecimal(value, 2));

/** Formats a profit or loss as "+1.23K USD", for small spaces. */
export const shortGainText = signed((value) => formatCompact(value));

/** Formats a rate in percent as "+2.41%". */
export const gainRateText = (rate: DecimalInput) => gainText(rate, '%');
export const shortGainRateText = (rate: DecimalInput) => shortGainText(rate, '%');
