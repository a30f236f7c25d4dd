import { createStore } from 'zustand/vanilla';
import type { AssetsTab } from '@/navigation';
import { onSignedIn } from '@/session';

/**
 * Selected tab page. A link may select one that isn't available yet: it is displayed as soon as it
 * is.
 */
export const chosenTab = createStore<AssetsTab>(() => 'overview');

export const selectAssetsTab = (tab: AssetsTab) => chosenTab.setState(tab, true);

onSignedIn(() => () => selectAssetsTab('overview'));
