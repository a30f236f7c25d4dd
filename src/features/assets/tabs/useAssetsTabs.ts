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
import { assetsTabPages, OWN_TABS } from '@/views/assets';
import { chosenTab, selectAssetsTab } from './chosenTab';

const hasPage = (account: AccountKind) =>
  OWN_TABS.some((own) => own === account) || assetsTabPages()[account];

function isListed(
  account: AccountKind,
  features: AccountFeatures,
  totals: AccountTotals | undefined,
) {
  const { isOpen, isListed: isShown = isOpen } = ACCOUNTS[account];
  return (isShown(features) || holdsMoney(account, totals)) && hasPage(account);
}

/** The accounts that the user has, and the one that is shown. */
export function useAssetsTabs() {
  const features = useAccountFeatures();
  const { data: totals } = useAccountTotals();
  const listed = ACCOUNT_KINDS.filter((account) => isListed(account, features, totals));
  const tabs = [
    { value: 'overview' as const, label: 'assets_overview' },
    ...listed.map((value) => ({ value, label: ACCOUNTS[value].label })),
    ...(assetsTabPages().cards ? [{ value: 'cards' as const, label: 'assets_cardTitle' }] : []),
  ];
  const chosen = useStore(chosenTab);
  return {
    tabs,
    // One that isn't there yet is waited for.
    tab: tabs.some(({ value }) => value === chosen) ? chosen : ('overview' as const),
  };
}

/** Shows the tab of an account; where it has none, the page on which such accounts begin. */
export function openAccount(account: AccountKind) {
  const { start } = ACCOUNTS[account];
  if (start && !hasPage(account)) push(start);
  else selectAssetsTab(account);
}
