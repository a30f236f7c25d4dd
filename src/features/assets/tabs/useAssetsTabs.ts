import { useStore } from 'zustand';
import { useAccountFeatures } from '@/data/accountFeatures';
import type { AssetsTab } from '@/navigation';
import { accountPages } from '@/views/assets';
import { chosenTab } from './chosenTab';

const LABELS: Readonly<Record<AssetsTab, string>> = {
  overview: 'assets_overview',
  spot: 'assets_spot',
  futures: 'assets_futures',
  copyTrade: 'trade_copyFollow',
  earn: 'assets_earn',
};

/** The accounts that the user has, and the one that is shown. */
export function useAssetsTabs() {
  const { futures, earn } = useAccountFeatures();
  const { copyTrade, earn: earnPage } = accountPages();
  const tabs: readonly AssetsTab[] = [
    'overview',
    'spot',
    ...(futures ? (['futures'] as const) : []),
    ...(futures && copyTrade ? (['copyTrade'] as const) : []),
    ...(earn && earnPage ? (['earn'] as const) : []),
  ];
  const chosen = useStore(chosenTab);
  return {
    tabs: tabs.map((value) => ({ value, label: LABELS[value] })),
    // One that isn't there yet is waited for.
    tab: tabs.includes(chosen) ? chosen : 'overview',
  };
}
