import { ChartNoAxesColumn, Crown, Gift, type LucideIcon, Users } from 'lucide-react';
import type { InvitationOverview } from '@/data/invitations';
import { formatDecimal } from '@/lib/numbers';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { GlowCard } from '@/ui-kit/GlowCard/GlowCard';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

interface StatProps {
  readonly icon: LucideIcon;
  readonly title: string;
  readonly value: string;
  readonly note?: string;
  readonly showsRanking?: boolean;
}

function Stat({ icon, title, value, note, showsRanking = false }: StatProps) {
  const t = useText();
  return (
    <GlowCard className="flex items-center gap-3 p-4">
      <span className="grid size-11 shrink-0 place-items-center rounded-full bg-accent/15 text-accent">
        <Icon icon={icon} size={22} />
      </span>
      <div className="min-w-0 flex-1">
        <p className="text-12 text-secondary">{title}</p>
        <ShrinkText className="mt-1 max-w-full font-bold text-18 tabular-nums">
          <bdi>{value}</bdi>
        </ShrinkText>
        {note && <p className="mt-1 text-11 text-secondary">{note}</p>}
      </div>
      {showsRanking && (
        <IconButton
          icon={ChartNoAxesColumn}
          label={t('mine_inviteRebateRank')}
          onClick={() => void push('/inviteRankList')}
        />
      )}
    </GlowCard>
  );
}

const amountText = (amount: string | null) =>
  amount === null ? '--' : formatDecimal(amount, undefined, { trimZeros: true });

export function OverviewCards({ overview }: { readonly overview: InvitationOverview }) {
  const t = useText();
  const counts = [
    ['mine_inviteDirectInviteCount', overview.inviteUserDirectCount],
    ['mine_inviteLevelOneInviteCount', overview.inviteUserSubOneCount],
    ['mine_inviteLevelTwoInviteCount', overview.inviteUserSubTwoCount],
  ] as const;
  const hasAllCounts = counts.every(([, count]) => count !== null);
  const friends = counts.reduce((sum, [, count]) => sum + (count ?? 0), 0);
  return (
    <section className="space-y-2.5">
      <h2 className="mb-3 font-bold text-16">{t('mine_inviteOverview')}</h2>
      <Stat
        icon={Users}
        title={t('mine_inviteFriendCount')}
        value={hasAllCounts ? String(friends) : '--'}
        note={counts.map(([name, count]) => `${t(name)}: ${count ?? '--'}`).join(' · ')}
      />
      <Stat
        icon={Gift}
        title={t('mine_inviteRewardAmount')}
        value={amountText(overview.inviteRewardUsdtSum)}
      />
      <Stat
        icon={Crown}
        title={t('mine_inviteTopReferrerRewardAmount')}
        value={amountText(overview.topReferrerRewardAmount)}
        showsRanking
      />
    </section>
  );
}
