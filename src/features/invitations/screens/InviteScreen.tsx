import { useQuery } from '@tanstack/react-query';
import { Copy, Gift, QrCode, Users } from 'lucide-react';
import { type InvitationOverview, invitationOverviewQuery } from '@/data/invitations';
import { push } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { Icon } from '@/ui-kit/Icon';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { HeroSkeleton } from '@/ui-kit/Skeleton/HeroSkeleton';
import { FriendsPicture } from '../home/FriendsPicture';
import { OverviewCards } from '../home/OverviewCards';
import { RulesCard } from '../home/RulesCard';
import { Steps } from '../home/Steps';
import { shareInvitation } from '../share/shareInvitation';
import { showInviteQrCode } from '../share/showInviteQrCode';

function CopyBox({ label, text }: { readonly label: string; readonly text: string }) {
  return (
    <div className="space-y-1.5">
      <p className="text-12 text-secondary">{label}</p>
      <PressableSurface
        aria-label={`${label} ${text}`}
        disabled={!text}
        onClick={() => void copyAndConfirm(text)}
        className="flex min-h-11 w-full items-center gap-3 rounded-[10px] bg-fill px-3 py-2 text-start text-14"
      >
        <bdi className="wrap-anywhere min-w-0 flex-1 text-balance">{text || '--'}</bdi>
        <Icon icon={Copy} size={18} className="text-tertiary" />
      </PressableSurface>
    </div>
  );
}

const RECORD_PAGES = [
  [Users, 'mine_inviteMyInvite', '/inviteRecordList'],
  [Gift, 'mine_inviteMyReward', '/inviteRebate'],
] as const;

/** Invitation code and link, the rules for rewards, and the rewards so far. */
export function InviteScreen() {
  const t = useText();
  const overview = useQuery(invitationOverviewQuery);
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_inviteFriendsTitle')} />}
      onRefresh={useReloadVisibleData()}
    >
      <LoadState of={overview} loading={<HeroSkeleton />}>
        {(data) => <InviteContent overview={data} />}
      </LoadState>
    </PageFrame>
  );
}

function InviteContent({ overview }: { readonly overview: InvitationOverview }) {
  const t = useText();
  return (
    <div className="space-y-7 pb-4">
      <header className="flex flex-col items-center gap-3 pt-2 text-center">
        <FriendsPicture className="w-56 max-w-[65%]" />
        <h2 className="text-balance font-bold text-24">{overview.config.headingText}</h2>
      </header>
      <section className="space-y-3">
        <h2 className="font-bold text-16">{t('mine_inviteWay')}</h2>
        <CopyBox label={t('mine_inviteCode')} text={overview.inviteCode} />
        <CopyBox label={t('mine_inviteLink')} text={overview.inviteUrl} />
        <div className="flex gap-2 pt-2">
          <Button
            label={t('mine_inviteFriendsTitle')}
            onClick={() => void shareInvitation(overview)}
          />
          <PressableSurface
            aria-label={t('mine_inviteQrCode')}
            onClick={() => void showInviteQrCode(overview)}
            className="grid size-11 shrink-0 place-items-center rounded-[10px] bg-fill-strong"
          >
            <Icon icon={QrCode} size={22} />
          </PressableSurface>
        </div>
      </section>
      <Steps />
      <OverviewCards overview={overview} />
      <div className="grid grid-cols-2 gap-3">
        {RECORD_PAGES.map(([icon, name, path]) => (
          <PressableSurface
            key={path}
            onClick={() => void push(path)}
            className="flex min-h-14 items-center justify-center gap-2.5 rounded-xl border border-line-strong px-2 font-medium text-14"
          >
            <Icon icon={icon} size={22} className="text-accent" />
            {t(name)}
          </PressableSurface>
        ))}
      </div>
      <RulesCard />
    </div>
  );
}
