import { useState } from 'react';
import { useTopBlocks } from './useTopBlocks';

/**
 * Returns `value`, but while the page is blocked, the value from the moment of the tap. For amounts
 * that depend on a balance, and texts about them: a request that was sent changes the balance
 * before its response arrives.
 */
export function useValueAtTap<T>(value: T): T {
  const isBlocked = useTopBlocks().length > 0;
  const [previous, setPrevious] = useState({ isBlocked, value });
  if (isBlocked !== previous.isBlocked) setPrevious({ isBlocked, value });
  return isBlocked && previous.isBlocked ? previous.value : value;
}
