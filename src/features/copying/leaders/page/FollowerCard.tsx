/*
 * Draws one follower of a lead trader as a card: a ranked picture, the name, the days of following
 * and two amounts in USDT. The card loads nothing and only formats what it is given. The parent
 * supplies the place in the list and may add a button, which the card puts at the end of the top
 * line.
 */
import { UsersRound } from 'lucide-react';
import type { ReactNode } from 'react';
import type { LeaderFollower } from '@/data/copying/leaders';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { RankedAvatar } from '../RankedAvatar';

/**
 * The rank goes to RankedAvatar unchanged: rank 0 gets the medal with a 1, and from rank 3 on
 * there is none.
 */
interface FollowerCardProps {
  readonly follower: LeaderFollower;
  /** Zero-based place in the list. */
  readonly rank: number;
  /** Button next to the name. */
  readonly action?: ReactNode;
}

/** A follower of a lead trader, with their invested amount and profit. */
export function FollowerCard({ follower, rank, action }: FollowerCardProps) {
  const t = useText();
  const { nickName, avatar, followDays, cumulativeFollowPrincipal, cumulativeFollowProfit } =
    follower;
  // Only null becomes dashes. An amount of zero arrives as text and is formatted like any other,
  // so "nothing earned" and "not known" stay distinct.
  const amountText = (value: string | null) => (value === null ? '--' : formatDecimal(value, 2));
  // The same text is displayed and used to pick the colour, so the colour follows the rounded
  // figure that the user reads and not the raw amount.
  const profit = amountText(cumulativeFollowProfit);
  return (
    <Card className="space-y-3 p-3">
      <div className="flex items-center gap-2">
        <RankedAvatar source={avatar} name={nickName} rank={rank} />
        <div className="min-w-0 flex-1">
          <h3 className="own-text-direction truncate font-medium text-14">{nickName || '--'}</h3>
          <p className="flex items-center gap-1 text-11 text-secondary">
            <Icon icon={UsersRound} size={12} />
            {t('trade_followNumDays', { days: followDays ?? '--' })}
          </p>
        </div>
        {action}
      </div>
      <LabelledValueGrid
        columns={2}
        figures={[
          {
            label: `${t('trade_totalFollowCapital')} (USDT)`,
            value: amountText(cumulativeFollowPrincipal),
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
