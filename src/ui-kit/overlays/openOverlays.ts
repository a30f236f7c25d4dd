import { createStore } from 'zustand/vanilla';

/** How many sheets and dialogs are open: what pops up by itself waits while there is one. */
export const openOverlays = createStore(() => 0);
