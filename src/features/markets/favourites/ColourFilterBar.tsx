import { Palette, Star } from 'lucide-react';
import type { ReactNode } from 'react';
import type { MarketType } from '@/data/markets';
import {
  chooseColourFilter,
  useColourFilter,
  useColourGroups,
  useFavourites,
} from '@/data/markets/favourites';
import { useText } from '@/texts';
import { Choice } from '@/ui-kit/Choice/Choice';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { GroupStar } from '@/views/markets';
import { openColourGroups } from './ColourGroupList';

/** One star for each colour that is in use, to show only those favourites. */
export function ColourFilterBar({ market }: { readonly market: MarketType }) {
  const t = useText();
  const chosen = useColourFilter(market);
  const { favourites } = useFavourites(market);
  const groups = useColourGroups(market).filter(({ colorType }) =>
    favourites.some(({ group }) => group === colorType),
  );
  const chip = (group: number, label: string, star: ReactNode) => (
    <Choice
      key={group}
      aria-label={label}
      chosen={group === chosen}
      onClick={() => chooseColourFilter(market, group)}
      className="touch-target grid size-7 place-items-center rounded-md"
    >
      {star}
    </Choice>
  );
  return (
    <div className="flex items-center gap-3 px-4 pt-2">
      {chip(0, t('market_all'), <Icon icon={Star} size={16} className="text-secondary" />)}
      {groups.map(({ colorType, customName }) =>
        chip(
          colorType,
          customName || String(colorType),
          <GroupStar market={market} group={colorType} size={16} />,
        ),
      )}
      <IconButton
        icon={Palette}
        label={t('market_colorGroups')}
        onClick={() => openColourGroups(market)}
        className="ms-auto text-secondary"
      />
    </div>
  );
}
