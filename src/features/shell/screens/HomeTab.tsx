import { ChevronRight, ScanLine } from 'lucide-react';
import { scanAndOpen } from '@/features/scan';
import { go, mainLocation } from '@/navigation';
import { loadQueries } from '@/net/http';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { lazyExtra } from '@/ui-kit/lazyExtra';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { AccountButton } from '../home/AccountButton';
import { PopularCoins } from '../home/PopularCoins';
import { SignInCard } from '../home/SignInCard';

/** For users only, while a first visit is a guest's. */
const MessagesButton = lazyExtra(
  async () => {
    await loadQueries();
    return (await import('../home/MessagesButton')).MessagesButton;
  },
  <span className="size-11" />,
);

/** The first thing that anybody sees: who is signed in, and what the market does. */
export function HomeTab() {
  const t = useText();
  const user = useUser();
  const showAll = () => go(mainLocation('market'));
  return (
    <PageFrame padding="none">
      <header className="flex h-13 items-center gap-3 px-4">
        <AccountButton />
        <IconButton icon={ScanLine} label={t('shell_scan')} onClick={scanAndOpen} />
        {user && <MessagesButton />}
      </header>
      {!user && <SignInCard />}
      <div className="mt-4 flex items-center px-4">
        <h2 className="flex-1 font-bold text-18">{t('shell_popular')}</h2>
        <PressableSurface
          onClick={showAll}
          className="touch-target flex items-center rounded-md ps-1 text-12 text-secondary"
        >
          {t('shell_allMarkets')}
          <Icon icon={ChevronRight} size={16} />
        </PressableSurface>
      </div>
      <PopularCoins count={8} />
    </PageFrame>
  );
}
