import { useState } from 'react';
import { useStore } from 'zustand';
import { frontLayers, openedOverlays } from '../overlays/openOverlay';
import { holds, onTopOf } from './showLoading';

/**
 * For an amount that follows a balance, and for what is said of it: as they were at the tap, for as long as
 * the page is held. What has left changes the balance before the answer is there.
 */
export function useHeldStill<T>(shown: T): T {
  const held = onTopOf(useStore(holds), useStore(openedOverlays), useStore(frontLayers));
  const isHeld = held.length > 0;
  const [last, setLast] = useState({ isHeld, shown });
  if (isHeld !== last.isHeld) setLast({ isHeld, shown });
  return isHeld && last.isHeld ? last.shown : shown;
}
