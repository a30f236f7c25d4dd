import { useStore } from 'zustand';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import { type AssetsTab, push } from '@/navigation';
import { accountPages } from '@/views/assets';
import { chosenTab, selectAssetsTab } from './chosenTab';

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

/** Shows the tab of an account; where it has none, the page on which such accounts begin. */
export function openAccount(tab: AssetsTab) {
  const pages = accountPages();
  if (tab === 'copyTrade' && !pages.copyTrade) push('/futuresCopyTradingMainScreen');
  else if (tab === 'earn' && !pages.earn) push('/earnHomeScreen');
  else selectAssetsTab(tab);
}
