import type { TradePreference } from '@/data/copying/leaders';
import { Decimal, toDecimalOrZero } from '@/lib/decimal';

const MOST_COINS = 4;
const OTHERS = 'OTHERS';

const sumOf = (entries: readonly TradePreference[], part: 'profitAmount' | 'percentage') =>
  entries.reduce((sum, entry) => sum.plus(toDecimalOrZero(entry[part])), new Decimal(0)).toString();

/** The coins that a trader trades most, all others taken together. */
export function favouriteCoins(entries: readonly TradePreference[]): readonly TradePreference[] {
  if (entries.length <= MOST_COINS) return entries;
  const sorted = entries.toSorted((one, other) =>
    new Decimal(other.percentage).comparedTo(one.percentage),
  );
  const rest = sorted.slice(MOST_COINS);
  return [
    ...sorted.slice(0, MOST_COINS),
    {
      coinName: OTHERS,
      tradeCount: rest.reduce((sum, { tradeCount }) => sum + (tradeCount ?? 0), 0),
      profitAmount: sumOf(rest, 'profitAmount'),
      percentage: sumOf(rest, 'percentage'),
    },
  ];
}

export const largestOf = (entries: readonly TradePreference[]): TradePreference | undefined =>
  entries.reduce<TradePreference | undefined>(
    (largest, entry) =>
      largest && new Decimal(largest.percentage).gte(entry.percentage) ? largest : entry,
    undefined,
  );
