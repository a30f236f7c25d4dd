import { HandCoins, PiggyBank } from 'lucide-react';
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
  useLiveBalances('earn');
  useLiveEarn();
  useConsent(() => selectAssetsTab('overview'));
  return (
    <PullToRefresh onRefresh={useReloadShown()}>
      <EarnHeader title={t('assets_earnValuation')} />
      <ActionRow
        actions={[
          {
            icon: PiggyBank,
            label: t('assets_subscribe'),
            onClick: () => push('/earnHomeScreen'),
          },
          {
            icon: HandCoins,
            label: t('assets_redeem'),
            onClick: () => push('/earnRedeemManageScreen'),
          },
          {
            icon: MONEY_ICONS.transfer,
            label: t('assets_transfer'),
            onClick: () =>
              push('/dwTransferScreen', { fromAccount: 'spot', toAccount: 'earn', coin: 'USDT' }),
          },
          {
            icon: MONEY_ICONS.records,
            label: t('assets_fundFlow'),
            onClick: () => push('/assetsTransaction', { type: 'earn' }),
          },
        ]}
      />
      <AutoSubscriptionCard />
      <EarnLists />
    </PullToRefresh>
  );
}
