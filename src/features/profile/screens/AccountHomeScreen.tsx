import { Repeat2, Settings } from 'lucide-react';
import { useQuickEntries } from '@/data/quickEntries';
import { push } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { type UserInfo, useUser } from '@/session';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { AccountShortcuts } from '../personal/AccountShortcuts';
import { ProfileHeader } from '../personal/ProfileHeader';
import { QuickEntryCard } from '../personal/QuickEntryCard';
import { SecurityAdvice } from '../personal/SecurityAdvice';
import { EntrySkeleton } from '../personal/tiles';
import { Welcome } from '../personal/Welcome';

/** Start page for everything about the account. */
export function AccountHomeScreen() {
  const user = useUser();
  return (
    <PageFrame
      bar={<NavigationBar trailing={user ? <SwitchAccountButton /> : <SettingsButton />} />}
      onRefresh={useReloadVisibleData()}
    >
      {user ? <Account user={user} /> : <Welcome />}
    </PageFrame>
  );
}

function SettingsButton() {
  const t = useText();
  return (
    <IconButton icon={Settings} label={t('mine_settings')} onClick={() => push('/settings')} />
  );
}

function SwitchAccountButton() {
  const t = useText();
  return (
    <PressableSurface
      onClick={() => push('/switchAccount')}
      className="touch-target flex items-center gap-1 rounded-lg px-2 py-1.5 font-medium text-14"
    >
      <Icon icon={Repeat2} size={18} />
      <span className="whitespace-nowrap">{t('mine_switchAccount')}</span>
    </PressableSurface>
  );
}

function Account({ user }: { readonly user: UserInfo }) {
  const entries = useQuickEntries();
  return (
    <>
      <ProfileHeader user={user} />
      <SecurityAdvice />
      <div className="mt-3 space-y-3">
        {entries.data ? (
          <QuickEntryCard {...entries.data} />
        ) : (
          <Card>
            <LoadState of={entries} compact loading={<EntrySkeleton />}>
              {() => null}
            </LoadState>
          </Card>
        )}
        {(entries.data || entries.error) && <AccountShortcuts all={entries.data?.all ?? []} />}
      </div>
    </>
  );
}
