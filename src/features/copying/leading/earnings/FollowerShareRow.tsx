import type { FollowerShare } from '@/data/copying/leading';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { signed } from '../../figures/signed';
import { RankedAvatar } from '../../leaders/RankedAvatar';

interface FollowerShareRowProps {
  readonly share: FollowerShare;
  /** His place in the list, from 0 on. */
  readonly rank: number;
  /** For the space at its sides. */
  readonly className?: string;
}

/** What one follower brings. */
export function FollowerShareRow({ share, rank, className = 'px-4' }: FollowerShareRowProps) {
  const t = useText();
  const { nickName, avatar, followDays, profitAmount } = share;
  const { value, valueClassName } = signed(profitAmount, { places: 6 });
  return (
    <ListRow
      leading={<RankedAvatar source={avatar} name={nickName} rank={rank} />}
      title={nickName || '--'}
      description={t('trade_followNumDays', { days: followDays ?? '--' })}
      value={<span className={`font-bold text-14 ${valueClassName}`}>{value}</span>}
      className={className}
    />
  );
}
