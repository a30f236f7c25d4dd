import { useState } from 'react';
import { useTopBlocks } from './useTopBlocks';

/**
 * Returns `shown` as it was at the tap while the page is blocked. For amounts that depend on a
 * balance, and texts about them: a request that was sent changes the balance before its response
 * arrives.
 */
export function useValueAtTap<T>(shown: T): T {
  const isHeld = useTopBlocks().length > 0;
  const [last, setLast] = useState({ isHeld, shown });
  if (isHeld !== last.isHeld) setLast({ isHeld, shown });
  return isHeld && last.isHeld ? last.shown : shown;
}
