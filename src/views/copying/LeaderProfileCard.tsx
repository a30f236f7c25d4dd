import { UserRoundCheck } from 'lucide-react';
import type { ReactNode } from 'react';
import type { LeaderProfile } from '@/data/copying/leaders';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Icon } from '@/ui-kit/Icon';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { followerCount } from './followerCount';

interface LeaderProfileCardProps {
  readonly profile: LeaderProfile;
  /** What can be done here, at the end of his name. */
  readonly action?: ReactNode;
}

/** Who a lead trader is, and on which terms he is copied. */
export function LeaderProfileCard({ profile, action }: LeaderProfileCardProps) {
  const t = useText();
  const { nickName, avatar, intro, leaderDays, profitShareRatio } = profile;
  return (
    <section className="space-y-3 py-2">
      <div className="flex items-center gap-2">
        <Avatar source={avatar} name={nickName} size={36} />
        <div className="min-w-0 flex-1">
          <h2 className="truncate font-bold text-14">{nickName || '--'}</h2>
          <p className="mt-0.5 flex items-center gap-1 text-11 text-secondary">
            <Icon icon={UserRoundCheck} size={12} />
            <span className="min-w-0">
              {t('trade_traderForDays', { days: leaderDays ?? '--' })}
            </span>
          </p>
        </div>
        {action}
      </div>
      {intro && <p className="wrap-anywhere text-12 text-secondary">{intro}</p>}
      <FigureGrid
        columns={2}
        figures={[
          { label: t('trade_currentFollow'), value: followerCount(profile.followers, profile) },
          {
            label: t('trade_profitShareRatio'),
            value: profitShareRatio === null ? '--' : `${formatDecimal(profitShareRatio, 2)}%`,
          },
        ]}
      />
    </section>
  );
}
