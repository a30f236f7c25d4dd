import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { isPageOpen, push, pushUnlessCurrent, returnToPageBefore } from '@/navigation';
import { onSignedIn } from '@/session';

/**
 * `home`: the list of lead traders. `mine`: the user's copies, or their own page as a lead trader.
 */
export type CopyTradingTab = 'home' | 'mine';

const chosen = createStore<CopyTradingTab>(() => 'home');

onSignedIn(() => () => showCopyTradingTab('home'));

export const showCopyTradingTab = (part: CopyTradingTab) => chosen.setState(part, true);
export const useCopyTradingTab = () => useStore(chosen);

let comesFromList = false;

/** Opens a lead trader from the list, which stays open below. See `returnToCopies`. */
export async function openLeaderPage(uid: string) {
  comesFromList = true;
  await push('/futuresCopyTraderHomeScreen', { uid });
  comesFromList = false;
}

/**
 * Closes the form for a new copy and shows the user's copies. If the list of lead traders isn't
 * below, opens the copy trading page. That is the case if the user came by a link, or has reloaded
 * the app, after which the futures page shows trading again.
 */
export function returnToCopies() {
  const liesBelow = comesFromList;
  returnToPageBefore(
    isPageOpen('/futuresCopyTraderHomeScreen')
      ? '/futuresCopyTraderHomeScreen'
      : '/futuresCopierEditCopyScreen',
  );
  if (!liesBelow) pushUnlessCurrent('/futuresCopyTradingMainScreen');
}
