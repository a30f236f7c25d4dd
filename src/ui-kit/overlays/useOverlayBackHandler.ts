import { useEffect } from 'react';
import { openOverlayCount } from './openOverlayCount';
import { useBackHandler } from './useBackHandler';

/**
 * Used by every sheet, dialog and menu: the back gesture closes the topmost one before it leaves
 * the page.
 */
export function useOverlayBackHandler(open: boolean, onBack: () => void) {
  useBackHandler(open, onBack);
  useEffect(() => {
    if (!open) return;
    openOverlayCount.setState((count) => count + 1, true);
    return () => openOverlayCount.setState((count) => count - 1, true);
  }, [open]);
}
