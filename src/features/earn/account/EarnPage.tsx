import { HandCoins, PiggyBank } from 'lucide-react';
import { useAccountFeatures } from '@/data/assets/accountFeatures';
import { useLiveBalances } from '@/data/assets/accounts';
import { useLiveEarn } from '@/data/earn';
import { push, selectAssetsTab } from '@/navigation';
import { useReloadShown } from '@/net/http';
import { useText } from '@/texts';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { ActionRow, MONEY_ICONS } from '@/views/assets';
import { AutoSubscriptionCard } from '../automatic/AutoSubscriptionCard';
import { useConsent } from '../consent/useConsent';
import { EarnHeader } from './EarnHeader';
import { EarnLists } from './EarnLists';

/** The earn account among the assets. */
export function EarnPage() {
  const t = useText();
  // Where earn has been closed to the user, what is in there can only leave.
  const isOffered = useAccountFeatures().earn !== false;
  useLiveBalances('earn');
  useLiveEarn();
  useConsent(() => selectAssetsTab('overview'));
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
    icon: MONEY_ICONS.transfer,
    label: t('assets_transfer'),
    onClick: () =>
      push('/dwTransferScreen', { fromAccount: 'spot', toAccount: 'earn', coin: 'USDT' }),
  };
  const records = {
    icon: MONEY_ICONS.records,
    label: t('assets_fundFlow'),
    onClick: () => push('/assetsTransaction', { type: 'earn' }),
  };
  return (
    <PullToRefresh onRefresh={useReloadShown()}>
      <EarnHeader title={t('assets_earnValuation')} />
      <ActionRow actions={isOffered ? [subscribe, redeem, transfer, records] : [redeem, records]} />
      {isOffered && <AutoSubscriptionCard />}
      <EarnLists isOffered={isOffered} />
    </PullToRefresh>
  );
}
