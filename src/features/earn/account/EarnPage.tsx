/*
 * Builds the earn tab: balance header, row of action buttons, auto-subscribe card and product
 * lists, all inside a pull-to-refresh area. One flag, `isOffered`, decides how much of it appears,
 * and it is passed on to `EarnLists` so that the lists follow the same rule. The hooks called
 * before the markup start the live data and the consent check; the buttons merely navigate.
 */
import { HandCoins, PiggyBank } from 'lucide-react';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import { useLiveBalances } from '@/data/assets/accounts';
import { useLiveEarn } from '@/data/earn';
import { push, selectAssetsTab } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { AccountButtonRow, ASSET_ACTION_ICONS } from '@/views/assets';
import { AutoSubscriptionCard } from '../automatic/AutoSubscriptionCard';
import { useRequireConsent } from '../consent/useRequireConsent';
import { EarnHeader } from './EarnHeader';
import { EarnLists } from './EarnLists';

/** Earn tab of the assets page. */
export function EarnPage() {
  const t = useText();
  // If earn is no longer offered to the user, they can only redeem their positions.
  const isOffered = useAccountFeatures().earn !== false;
  useLiveBalances('earn');
  useLiveEarn();
  // The callback is the way out for a user who doesn't give consent: it switches the assets page
  // back to its overview tab.
  useRequireConsent(() => selectAssetsTab('overview'));
  const subscribe = {
    icon: PiggyBank,
    label: t('assets_subscribe'),
    onClick: () => push('/earnHomeScreen'),
  };
  const redeem = {
    icon: HandCoins,
    label: t('assets_redeem'),
    onClick: () => push('/earnRedeemManageScreen'),
  };
  const transfer = {
    icon: ASSET_ACTION_ICONS.transfer,
    label: t('assets_transfer'),
    onClick: () =>
      push('/dwTransferScreen', { fromAccount: 'spot', toAccount: 'earn', coin: 'USDT' }),
  };
  const records = {
    icon: ASSET_ACTION_ICONS.records,
    label: t('assets_fundFlow'),
    onClick: () => push('/assetsTransaction', { type: 'earn' }),
  };
  // Because the flag is compared with `false`, an undefined `earn` counts as offered and shows all
  // four buttons. `useReloadVisibleData` is a hook even though it is called inside the markup, so
  // it must stay unconditional.
  return (
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <EarnHeader title={t('assets_earnValuation')} />
      <AccountButtonRow
        actions={isOffered ? [subscribe, redeem, transfer, records] : [redeem, records]}
      />
      {isOffered && <AutoSubscriptionCard />}
      <EarnLists isOffered={isOffered} />
    </PullToRefresh>
  );
}
