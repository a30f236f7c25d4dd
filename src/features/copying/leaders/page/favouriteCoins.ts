import type { TradePreference } from '@/data/copying/leaders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { sumOf } from '@/lib/futures';

const MAX_COINS = 4;
const OTHERS = 'OTHERS';

const sumIn = (entries: readonly TradePreference[], part: 'profitAmount' | 'percentage') =>
  sumOf(entries, (entry) => tryParseDecimal(entry[part]))?.toString() ?? null;

/** A lead trader hides either all profits or none. If only some are missing, they are 0. */
const withProfits = (entries: readonly TradePreference[]) =>
  entries.some(({ profitAmount }) => profitAmount !== null)
    ? entries.map((entry) => ({ ...entry, profitAmount: entry.profitAmount ?? '0' }))
    : entries;

/** Returns the coins that a lead trader trades most, and all others combined into one entry. */
export function listFavouriteCoins(
  preferences: readonly TradePreference[],
): readonly TradePreference[] {
  const entries = withProfits(preferences);
  if (entries.length <= MAX_COINS) return entries;
  const sorted = entries.toSorted((one, other) =>
    new Decimal(other.percentage).comparedTo(one.percentage),
  );
  const rest = sorted.slice(MAX_COINS);
  return [
    ...sorted.slice(0, MAX_COINS),
    {
      coinName: OTHERS,
      tradeCount: rest.reduce((sum, { tradeCount }) => sum + (tradeCount ?? 0), 0),
      profitAmount: sumIn(rest, 'profitAmount'),
      percentage: sumIn(rest, 'percentage') ?? '0',
    },
  ];
}

export const findMostTraded = (entries: readonly TradePreference[]): TradePreference | undefined =>
  entries.reduce<TradePreference | undefined>(
    (largest, entry) =>
      largest && new Decimal(largest.percentage).gte(entry.percentage) ? largest : entry,
    undefined,
  );
