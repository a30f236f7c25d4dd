import { useState } from 'react';
import { minDecimal } from '@/lib/decimal';
import type { Figure } from '@/lib/futures';

/**
 * What a share is taken of: what there was when it was chosen, or less. It never grows because something
 * has come since. `choice` is another value whenever the user chooses anew.
 */
export function useShareBase(most: Figure, choice: unknown): Figure {
  const [read, setRead] = useState({ most, choice });
  if (read.choice !== choice || (most && !read.most)) setRead({ most, choice });
  return most && read.most ? minDecimal(most, read.most) : most;
}
