import { useStore } from 'zustand';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import {
  ACCOUNTS,
  type AccountFeatures,
  type AccountTotals,
  holdsMoney,
  useAccountTotals,
} from '@/data/assets/accounts';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';
import { push } from '@/navigation';
import { assetsTabPages, BUILT_IN_ASSETS_TABS } from '@/views/assets';
import { selectAssetsTab, selectedAssetsTab } from './selectedAssetsTab';

const hasPage = (account: AccountKind) =>
  BUILT_IN_ASSETS_TABS.some((tab) => tab === account) || assetsTabPages()[account];

function hasTab(
  account: AccountKind,
  features: AccountFeatures,
  totals: AccountTotals | undefined,
) {
  const { isOpen, isListed = isOpen } = ACCOUNTS[account];
  return (isListed(features) || holdsMoney(account, totals)) && hasPage(account);
}

/** Returns the tab pages for the user's accounts, and the one to display. */
export function useAssetsTabs() {
  const features = useAccountFeatures();
  const { data: totals } = useAccountTotals();
  const listed = ACCOUNT_KINDS.filter((account) => hasTab(account, features, totals));
  const tabs = [
    { value: 'overview' as const, label: 'assets_overview' },
    ...listed.map((value) => ({ value, label: ACCOUNTS[value].label })),
    ...(assetsTabPages().cards ? [{ value: 'cards' as const, label: 'assets_cardTitle' }] : []),
  ];
  const selected = useStore(selectedAssetsTab);
  return {
    tabs,
    // Displays the overview until the chosen tab page is available.
    tab: tabs.some(({ value }) => value === selected) ? selected : ('overview' as const),
  };
}

/**
 * Opens the account's tab page. If the account has none, opens its first page instead.
 */
export function openAccountPage(account: AccountKind) {
  const { start: firstPage } = ACCOUNTS[account];
  if (firstPage && !hasPage(account)) push(firstPage);
  else selectAssetsTab(account);
}
