import { useState } from 'react';
import { useHoldsOnTop } from './useHoldsOnTop';

/**
 * For an amount that follows a balance, and for what is said of it: as they were at the tap, for as long as
 * the page is held. What has left changes the balance before the answer is there.
 */
export function useHeldStill<T>(shown: T): T {
  const isHeld = useHoldsOnTop().length > 0;
  const [last, setLast] = useState({ isHeld, shown });
  if (isHeld !== last.isHeld) setLast({ isHeld, shown });
  return isHeld && last.isHeld ? last.shown : shown;
}
