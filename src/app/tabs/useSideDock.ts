import { useSyncExternalStore } from 'react';
import type { SideDock } from '@/ui-kit/SideDock/SideDockContext';

const upright: SideDock = { side: 'none', obstacles: [] };
const sideways: SideDock = { side: 'left', obstacles: [] };

const isSideways = matchMedia('(orientation: landscape) and (max-height: 600px)');

function watch(listener: () => void) {
  isSideways.addEventListener('change', listener);
  return () => isSideways.removeEventListener('change', listener);
}

/**
 * Moves the tabs to the side on phones in landscape, where there is more room beside the page than
 * below it.
 */
export const useSideDock = (): SideDock =>
  useSyncExternalStore(watch, () => (isSideways.matches ? sideways : upright));
