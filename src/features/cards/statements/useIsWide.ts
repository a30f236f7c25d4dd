import { useSyncExternalStore } from 'react';

/** Same breakpoint as `large:` in class names. */
const isWide = matchMedia('(min-width: 600.1px)');

function watch(listener: () => void) {
  isWide.addEventListener('change', listener);
  return () => isWide.removeEventListener('change', listener);
}

export const useIsWide = (): boolean => useSyncExternalStore(watch, () => isWide.matches);
