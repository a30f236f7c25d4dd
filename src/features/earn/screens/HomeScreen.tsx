import { Calculator, ChevronRight, CircleHelp } from 'lucide-react';
import { useLiveBalances } from '@/data/assets/accounts';
import { useLiveEarn } from '@/data/earn';
import { dispatchDeepLink, push, usePage } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { EarnHeader } from '../account/EarnHeader';
import { useRequireConsent } from '../consent/useRequireConsent';
import { EarnBanners } from '../home/EarnBanners';
import { ProductGroups } from '../home/ProductGroups';

export function HomeScreen() {
  const t = useText();
  const { close } = usePage();
  useLiveBalances('earn');
  useLiveEarn();
  useRequireConsent(close);
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={t('assets_earn')}
          trailing={
            <IconButton
              icon={CircleHelp}
              label={t('assets_faqTitle')}
              onClick={() => push('/earnFaqScreen')}
            />
          }
        />
      }
    >
      <PullToRefresh onRefresh={useReloadVisibleData()}>
        <EarnHeader
          title={t('assets_earnTotalAmount')}
          actions={
            <>
              <IconButton
                icon={Calculator}
                label={t('assets_calcEarningsTitle')}
                onClick={() => push('/earnCalculatorScreen')}
              />
              <IconButton
                icon={ChevronRight}
                className="-me-1.5"
                label={t('assets_earnAccount')}
                onClick={() => dispatchDeepLink('earn')}
              />
            </>
          }
        />
        <EarnBanners />
        <ProductGroups />
      </PullToRefresh>
    </PageFrame>
  );
}
