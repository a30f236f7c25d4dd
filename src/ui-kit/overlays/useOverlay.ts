import { useEffect } from 'react';
import { openOverlays } from './openOverlays';
import { useBackHandler } from './useBackHandler';

/** Every sheet, dialog and menu calls it: the back gesture closes the topmost one before it leaves the page. */
export function useOverlay(open: boolean, onBack: () => void) {
  useBackHandler(open, onBack);
  useEffect(() => {
    if (!open) return;
    openOverlays.setState((count) => count + 1, true);
    return () => openOverlays.setState((count) => count - 1, true);
  }, [open]);
}
