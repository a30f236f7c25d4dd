import { createStore } from 'zustand/vanilla';
import type { AssetsTab } from '@/navigation';
import { onSignedIn } from '@/session';

/** What is chosen before it is there, by a link for one, is shown as soon as it is. */
export const chosenTab = createStore<AssetsTab>(() => 'overview');

export const selectAssetsTab = (tab: AssetsTab) => chosenTab.setState(tab, true);

onSignedIn(() => () => selectAssetsTab('overview'));
