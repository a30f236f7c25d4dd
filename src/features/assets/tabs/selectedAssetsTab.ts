import { createStore } from 'zustand/vanilla';
import type { AssetsTab } from '@/navigation';
import { onSessionEnd } from '@/session';

/**
 * Selected tab page. A link may select a tab page that isn't available yet. The overview is
 * displayed until then.
 */
export const selectedAssetsTab = createStore<AssetsTab>(() => 'overview');

export const selectAssetsTab = (tab: AssetsTab) => selectedAssetsTab.setState(tab, true);

onSessionEnd(() => selectAssetsTab('overview'));
