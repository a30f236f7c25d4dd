import { useSyncExternalStore } from 'react';
import { openOverlays } from '@/ui-kit/overlays/openOverlays';
import { pageStack } from './stack/pageStack';

/**
 * Whether something may pop up by itself: not over a sheet or dialog, nor while the user gives a
 * code or a password, or has the whole screen for one thing.
 */
export function mayInterrupt(): boolean {
  const { pages, move } = pageStack.getState();
  const isUndisturbed = [pages.at(-1), move?.page].some((page) => page?.row.undisturbed);
  return openOverlays.getState() === 0 && !isUndisturbed;
}

/** Calls `listener` when the answer of `mayInterrupt` may have changed. */
export function watchInterruptions(listener: () => void): () => void {
  const stops = [pageStack.subscribe(listener), openOverlays.subscribe(listener)];
  return () => {
    for (const stop of stops) stop();
  };
}

export const useMayInterrupt = () => useSyncExternalStore(watchInterruptions, mayInterrupt);
