import { useState } from 'react';
import { minDecimal } from '@/lib/decimal';
import type { NullableDecimal } from '@/lib/futures';

/**
 * Returns the amount that a selected percentage applies to: the available amount when the user
 * selected the percentage, or the current one if that is smaller. `selection` must change whenever
 * the user selects a percentage.
 */
export function usePercentageBase(available: NullableDecimal, selection: unknown): NullableDecimal {
  const [atSelection, setAtSelection] = useState({ available, selection });
  if (atSelection.selection !== selection || (available && !atSelection.available))
    setAtSelection({ available, selection });
  return available && atSelection.available
    ? minDecimal(available, atSelection.available)
    : available;
}
