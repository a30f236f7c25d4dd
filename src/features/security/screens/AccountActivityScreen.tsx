import { Globe, type LucideIcon, Smartphone, TabletSmartphone } from 'lucide-react';
import { usePagedList } from '@/data/paging';
import { formatSlashedDate } from '@/lib/dates';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { type SignIn, signInsQuery } from '../activity/signInsQuery';

const ICONS: Readonly<Record<string, LucideIcon>> = { web: Globe, ios: TabletSmartphone };

function SignInRow({ signIn }: { readonly signIn: SignIn }) {
  const t = useText();
  const { lgIp, lgAddress, lgPlatform, formatLgInTimeMillis } = signIn;
  const signInTime = formatSlashedDate(formatLgInTimeMillis);
  return (
    <article className="flex items-center gap-4 border-b px-4 py-3">
      <span className="grid size-10 shrink-0 place-items-center rounded-full bg-fill text-secondary">
        <Icon icon={ICONS[lgPlatform.toLowerCase()] ?? Smartphone} size={20} />
      </span>
      <div className="wrap-anywhere min-w-0 space-y-0.5 text-12 text-secondary">
        <h2 className="font-medium text-14 text-primary">{lgPlatform}</h2>
        <p>{t('mine_secureAccountActivityLoginTime', { formatLgInTime: signInTime })}</p>
        <p>{t('mine_secureAccountActivityLoginLocation', { location: lgAddress || '--' })}</p>
        <p>{t('mine_secureAccountActivityIp', { ip: lgIp })}</p>
      </div>
    </article>
  );
}

/** Lists where and when somebody has signed in to the account, so that users can spot strangers. */
export function AccountActivityScreen() {
  const t = useText();
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_secureAccountActivityTitle')} />}
      padding="none"
      scroll={false}
    >
      <PagedRefreshList
        {...usePagedList(signInsQuery)}
        rowHeight={105}
        renderItem={(signIn) => <SignInRow signIn={signIn} />}
        loading={<RowListSkeleton rows={6} />}
      />
    </PageFrame>
  );
}
