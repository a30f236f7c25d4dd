import { createStore } from 'zustand/vanilla';
import { flag } from '@/lib/read';
import { storedSetting } from '@/platform/storage';
import { finishTour, showTour } from '@/ui-kit/Tour/tour';
import { ASSISTANT_TOUR } from './GuideStep';

/** The tour is shown once per phone. */
export const hasSeenGuide = storedSetting('AI_GUIDE_V2_HAS_SHOWN_KEY', flag, false, {
  of: 'phone',
});

/**
 * Whether the panel shows a welcome message when it opens, because the user has just come from the
 * tour's first step.
 */
export const isWelcomeDue = createStore(() => false);

let continuesInPanel = false;

/** Ends the tour's first step, and continues with the others in the panel. */
export function continueTourInPanel() {
  continuesInPanel = true;
  finishTour();
}

/**
 * Shows the tour's first step, which points at the entry. Returns whether the user wants to
 * continue.
 */
export async function showEntryStep(): Promise<boolean> {
  continuesInPanel = false;
  hasSeenGuide.set(true);
  await showTour(ASSISTANT_TOUR);
  isWelcomeDue.setState(continuesInPanel, true);
  return continuesInPanel;
}
