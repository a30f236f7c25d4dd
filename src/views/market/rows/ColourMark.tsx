import { Star } from 'lucide-react';
import { useFavourite, useGroupColour } from '@/data/favourites';
import type { Listed, MarketType } from '@/data/markets';
import { Icon } from '@/ui-kit/Icon';

/** The little star of a favourite, in the colour of its group. */
export function ColourMark({ market, symbol }: Listed) {
  const group = useFavourite(market, symbol);
  return group > 0 && <GroupStar market={market} group={group} size={12} />;
}

interface GroupStarProps {
  readonly market: MarketType;
  readonly group: number;
  readonly size: number;
}

export const GroupStar = ({ market, group, size }: GroupStarProps) => (
  <span style={{ color: useGroupColour(market, group) }} className="contents">
    <Icon icon={Star} size={size} className="fill-current" />
  </span>
);
