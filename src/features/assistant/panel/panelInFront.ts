import { openOverlayCount } from '@/ui-kit/overlays/openOverlayCount';

let isOpen = false;

/** Must be called when the panel opens. Returns a function to call when it has closed. */
export function markPanelOpen(): () => void {
  isOpen = true;
  return () => {
    isOpen = false;
  };
}

/** Returns whether the assistant's panel is open, without another sheet or dialog above it. */
export const isPanelInFront = () => isOpen && openOverlayCount.getState() === 1;
