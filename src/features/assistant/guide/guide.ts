import { createStore } from 'zustand/vanilla';
import { flag } from '@/lib/read';
import { storedChoice } from '@/platform/storage';
import { finishTour, showTour } from '@/ui-kit/Tour/tour';
import { GUIDE } from './GuideStep';

/** Each phone shows it once. */
export const hasSeenGuide = storedChoice('AI_GUIDE_V2_HAS_SHOWN_KEY', flag, false, { of: 'phone' });

/** Who has been shown around is greeted when the panel opens. */
export const isWelcomeDue = createStore(() => false);

let goesOn = false;

/** From the entry into the panel. */
export function goOnIntoPanel() {
  goesOn = true;
  finishTour();
}

/** Points at the entry. Answers whether the user wants to see more. */
export async function showEntryStep(): Promise<boolean> {
  goesOn = false;
  hasSeenGuide.set(true);
  await showTour(GUIDE);
  isWelcomeDue.setState(goesOn, true);
  return goesOn;
}
