import { ChevronRight, ScanLine } from 'lucide-react';
import { scanAndOpen } from '@/features/scan';
import { go, mainLocation, push } from '@/navigation';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { MessagesButton } from '../components/MessagesButton';
import { PopularCoins } from '../components/PopularCoins';
import { SignInCard } from '../components/SignInCard';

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

function AccountButton() {
  const t = useText();
  const user = useUser();
  const name = user?.nickName || user?.email || user?.userAccount;
  return (
    <PressableSurface
      onClick={() => push(user ? '/switchAccount' : '/login')}
      className="-ms-1 flex min-h-11 min-w-0 flex-1 items-center gap-2.5 rounded-full ps-1 text-start"
    >
      <Avatar source={user?.avatarUrl || user?.avatar} name={name} size={32} />
      <span className="truncate font-semibold text-16">{name ?? t('common_appName')}</span>
    </PressableSurface>
  );
}
