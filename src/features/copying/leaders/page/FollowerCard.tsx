import { UsersRound } from 'lucide-react';
import type { ReactNode } from 'react';
import type { LeaderFollower } from '@/data/copying/leaders';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { RankedAvatar } from '../RankedAvatar';

interface FollowerCardProps {
  readonly follower: LeaderFollower;
  /** His place in the list, from 0 on. */
  readonly rank: number;
  /** What can be done, at the end of his name. */
  readonly action?: ReactNode;
}

/** Somebody who copies a lead trader, and what it has brought him. */
export function FollowerCard({ follower, rank, action }: FollowerCardProps) {
  const t = useText();
  const { nickName, avatar, followDays, cumulativeFollowPrincipal, cumulativeFollowProfit } =
    follower;
  const amount = (sent: string | null) => (sent === null ? '--' : formatDecimal(sent, 2));
  const profit = amount(cumulativeFollowProfit);
  return (
    <Card className="space-y-3 p-3">
      <div className="flex items-center gap-2">
        <RankedAvatar source={avatar} name={nickName} rank={rank} />
        <div className="min-w-0 flex-1">
          <h3 className="names-own-way truncate font-medium text-14">{nickName || '--'}</h3>
          <p className="flex items-center gap-1 text-11 text-secondary">
            <Icon icon={UsersRound} size={12} />
            {t('trade_followNumDays', { days: followDays ?? '--' })}
          </p>
        </div>
        {action}
      </div>
      <FigureGrid
        columns={2}
        figures={[
          {
            label: `${t('trade_totalFollowCapital')} (USDT)`,
            value: amount(cumulativeFollowPrincipal),
            valueClassName: 'font-bold text-16',
          },
          {
            label: `${t('trade_totalFollowEarn')} (USDT)`,
            value: profit,
            valueClassName: `font-bold text-16 ${signedValueColour(profit, 'text-primary')}`,
          },
        ]}
      />
    </Card>
  );
}
