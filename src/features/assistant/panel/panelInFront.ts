import { openOverlays } from '@/ui-kit/overlays/openOverlays';

let isOpen = false;

/** For who opens the panel. Answers what to call once it is closed. */
export function notePanel(): () => void {
  isOpen = true;
  return () => {
    isOpen = false;
  };
}

/** Whether the user is with the assistant, and has opened nothing above it. */
export const isPanelInFront = () => isOpen && openOverlays.getState() === 1;
