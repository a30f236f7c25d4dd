import { createStore } from 'zustand/vanilla';

/**
 * Number of open sheets, dialogs and menus. Anything that pops up automatically waits until it is
 * 0.
 */
export const openOverlayCount = createStore(() => 0);
