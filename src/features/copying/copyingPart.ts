import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { isPageOpen, push, pushUnlessCurrent, returnToPageBefore } from '@/navigation';
import { onSignedIn } from '@/session';

/** The two sides of copy trading: those who can be copied, and what the user himself has there. */
export type CopyingPart = 'home' | 'mine';

const chosen = createStore<CopyingPart>(() => 'home');

onSignedIn(() => () => showCopyingPart('home'));

export const showCopyingPart = (part: CopyingPart) => chosen.setState(part, true);
export const useCopyingPart = () => useStore(chosen);

let comesFromList = false;

/** From a list of lead traders, which then lies below. */
export async function openLeader(uid: string) {
  comesFromList = true;
  await push('/futuresCopyTraderHomeScreen', { uid });
  comesFromList = false;
}

/**
 * From the form of a new copy to where copies are. After a reload, or for who came by a link, they don't
 * lie below: the futures page begins with trading.
 */
export function leaveForCopies() {
  const liesBelow = comesFromList;
  returnToPageBefore(
    isPageOpen('/futuresCopyTraderHomeScreen')
      ? '/futuresCopyTraderHomeScreen'
      : '/futuresCopierEditCopyScreen',
  );
  if (!liesBelow) pushUnlessCurrent('/futuresCopyTradingMainScreen');
}
