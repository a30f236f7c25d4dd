import { useSyncExternalStore } from 'react';
import type { SideDock } from '@/ui-kit/SideDock/SideDockContext';

const noDock: SideDock = { side: 'none', obstacles: [] };
const leftDock: SideDock = { side: 'left', obstacles: [] };

const landscapeQuery = matchMedia('(orientation: landscape) and (max-height: 600px)');

function watch(listener: () => void) {
  landscapeQuery.addEventListener('change', listener);
  return () => landscapeQuery.removeEventListener('change', listener);
}

/**
 * Moves the tabs to the side on phones in landscape, where there is more room beside the page than
 * below it.
 */
export const useSideDock = (): SideDock =>
  useSyncExternalStore(watch, () => (landscapeQuery.matches ? leftDock : noDock));
