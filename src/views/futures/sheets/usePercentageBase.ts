import { useState } from 'react';
import { minDecimal } from '@/lib/decimal';
import type { NullableDecimal } from '@/lib/futures';

/**
 * Returns the amount that the chosen percentage applies to: the available amount at the time of the
 * choice, or the current one if that is smaller. It never grows after the choice. `choice` must
 * change whenever the user makes a new one.
 */
export function usePercentageBase(most: NullableDecimal, choice: unknown): NullableDecimal {
  const [read, setRead] = useState({ most, choice });
  if (read.choice !== choice || (most && !read.most)) setRead({ most, choice });
  return most && read.most ? minDecimal(most, read.most) : most;
}
