import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { isPageOpen, push, pushUnlessCurrent, returnToPageBefore } from '@/navigation';
import { onSessionEnd } from '@/session';

/**
 * `home`: the list of lead traders. `mine`: the user's copies, or their own page as a lead trader.
 */
export type CopyTradingTab = 'home' | 'mine';

const selectedTab = createStore<CopyTradingTab>(() => 'home');

onSessionEnd(() => showCopyTradingTab('home'));

export const showCopyTradingTab = (tab: CopyTradingTab) => selectedTab.setState(tab, true);
export const useCopyTradingTab = () => useStore(selectedTab);

let isOpenedFromList = false;

/** Opens a lead trader from the list, which stays open below. See `returnToCopies`. */
export async function openLeaderPage(uid: string) {
  isOpenedFromList = true;
  await push('/futuresCopyTraderHomeScreen', { uid });
  isOpenedFromList = false;
}

/**
 * Closes the form for a new copy and shows the user's copies. Also opens the copy trading page,
 * unless the user has come from its list of lead traders: after a link or a reload of the app, the
 * page may be missing below the form.
 */
export function returnToCopies() {
  const isListBelow = isOpenedFromList;
  returnToPageBefore(
    isPageOpen('/futuresCopyTraderHomeScreen')
      ? '/futuresCopyTraderHomeScreen'
      : '/futuresCopierEditCopyScreen',
  );
  if (!isListBelow) pushUnlessCurrent('/futuresCopyTradingMainScreen');
}
