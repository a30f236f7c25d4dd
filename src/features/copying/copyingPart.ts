import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { isPageOpen, pushUnlessCurrent, returnToPageBefore } from '@/navigation';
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

/**
 * From the form of a new copy to where copies are. After a reload they lie below no more: the futures
 * page begins with trading.
 */
export function leaveForCopies() {
  returnToPageBefore(
    isPageOpen('/futuresCopyTraderHomeScreen')
      ? '/futuresCopyTraderHomeScreen'
      : '/futuresCopierEditCopyScreen',
  );
  if (!hasBeenSection) pushUnlessCurrent('/futuresCopyTradingMainScreen');
}
