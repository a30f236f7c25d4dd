/*
 * Draws a filled star in the colour of a favourites group. The span sets the text colour, which
 * the icon takes over through `fill-current`, and `contents` keeps the span itself out of the
 * layout.
 */
import { Star } from 'lucide-react';
import type { MarketType } from '@/data/markets';
import { useGroupColour } from '@/data/markets/favourites';
import { Icon } from '@/ui-kit/Icon';

interface GroupStarProps {
  readonly market: MarketType;
  readonly group: number;
  readonly size: number;
}

/** Star in the colour of a group of favourites. */
export const GroupStar = ({ market, group, size }: GroupStarProps) => (
  <span style={{ color: useGroupColour(market, group) }} className="contents">
    <Icon icon={Star} size={size} className="fill-current" />
  </span>
);
