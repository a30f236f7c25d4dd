import { useState } from 'react';
import { minDecimal } from '@/lib/decimal';
import type { NullableDecimal } from '@/lib/futures';

/**
 * Returns the amount that the chosen percentage applies to: the available amount at the time of the
 * choice, or the current one if that is smaller. It never grows after the choice. `choice` must
 * change whenever the user makes a new one.
 */
export function usePercentageBase(available: NullableDecimal, selection: unknown): NullableDecimal {
  const [atSelection, setAtSelection] = useState({ most: available, choice: selection });
  if (atSelection.choice !== selection || (available && !atSelection.most))
    setAtSelection({ most: available, choice: selection });
  return available && atSelection.most ? minDecimal(available, atSelection.most) : available;
}
