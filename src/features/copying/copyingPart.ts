import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { isPageOpen } from '@/navigation';
import { onSignedIn } from '@/session';

/** The two sides of copy trading: those who can be copied, and what the user himself has there. */
export type CopyingPart = 'home' | 'mine';

const chosen = createStore<CopyingPart>(() => 'home');

onSignedIn(() => () => showCopyingPart('home'));

export const showCopyingPart = (part: CopyingPart) => chosen.setState(part, true);
export const useCopyingPart = () => useStore(chosen);

let hasBeenSection = false;

/** Called when the futures page shows copy trading. */
export const noteCopyingSection = () => {
  hasBeenSection = true;
};

/** Whether the user comes back to it from a lead trader's page: after a reload, the futures page begins with trading. */
export const leadsBackToCopying = () =>
  hasBeenSection || isPageOpen('/futuresCopyTradingMainScreen');
