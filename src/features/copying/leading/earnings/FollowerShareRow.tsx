import type { FollowerShare } from '@/data/copying/leading';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { signedValueProps } from '../../figures/signedValueProps';
import { RankedAvatar } from '../../leaders/RankedAvatar';

interface FollowerShareRowProps {
  readonly share: FollowerShare;
  /** Zero-based place in the list. */
  readonly rank: number;
  /** Sets the horizontal padding. */
  readonly className?: string;
}

/** Profit share that a lead trader gets from one follower. */
export function FollowerShareRow({ share, rank, className = 'px-4' }: FollowerShareRowProps) {
  const t = useText();
  const { nickName, avatar, followDays, profitAmount } = share;
  const { value, valueClassName } = signedValueProps(profitAmount, { decimals: 6 });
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
