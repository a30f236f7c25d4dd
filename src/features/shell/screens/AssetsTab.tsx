import { ArrowLeftRight, ChartNoAxesColumn } from 'lucide-react';
import { go, mainLocation, push } from '@/navigation';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PopularCoins } from '../home/PopularCoins';

/** Whose assets these are, and what coins are worth now. */
export function AssetsTab() {
  const t = useText();
  const user = useUser();
  return (
    <PageFrame padding="none">
      <h1 className="flex h-13 items-center px-4 font-bold text-20">{t('launch_asset')}</h1>
      <div className="px-4">
        <Card className="p-4">
          <p className="truncate font-semibold text-16">{user?.nickName || user?.email}</p>
          <p className="mt-1 text-12 text-tertiary tabular-nums">UID {user?.id}</p>
        </Card>
      </div>
      <ListRow
        title={t('mine_switchAccount')}
        leading={<Icon icon={ArrowLeftRight} />}
        onClick={() => push('/switchAccount')}
      />
      <ListRow
        title={t('shell_allMarkets')}
        leading={<Icon icon={ChartNoAxesColumn} />}
        onClick={() => go(mainLocation('market'))}
      />
      <PopularCoins count={5} />
    </PageFrame>
  );
}
