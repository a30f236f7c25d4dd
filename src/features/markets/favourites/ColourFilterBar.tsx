import { Palette, Star } from 'lucide-react';
import type { ReactNode } from 'react';
import type { MarketType } from '@/data/markets';
import {
  setColourFilter,
  useColourFilter,
  useColourGroups,
  useFavourites,
} from '@/data/markets/favourites';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { GroupStar } from '@/views/markets';
import { openColourGroups } from './ColourGroupList';

/**
 * All colour groups that favourites can have. The exchange's list, with names and colour values,
 * may be incomplete.
 */
const COLOUR_GROUPS = [1, 2, 3, 4, 5];
/** Filter value that shows all favourites. */
const ALL_GROUPS = 0;

/** One star for each colour that is in use. A tap shows only the favourites of that colour. */
export function ColourFilterBar({ market }: { readonly market: MarketType }) {
  const t = useText();
  const selectedGroup = useColourFilter(market);
  const { favourites } = useFavourites(market);
  const colourGroups = useColourGroups(market);
  const usedColours = COLOUR_GROUPS.filter((colour) =>
    favourites.some(({ group }) => group === colour),
  );
  const renderChip = (group: number, label: string, star: ReactNode) => (
    <ChoiceButton
      key={group}
      aria-label={label}
      selected={group === selectedGroup}
      onClick={() => setColourFilter(market, group)}
      className="touch-target grid size-7 place-items-center rounded-md"
    >
      {star}
    </ChoiceButton>
  );
  return (
    <div className="flex items-center gap-3 px-4 pt-2">
      {renderChip(
        ALL_GROUPS,
        t('market_all'),
        <Icon icon={Star} size={16} className="text-secondary" />,
      )}
      {usedColours.map((colour) =>
        renderChip(
          colour,
          colourGroups.find(({ colorType }) => colorType === colour)?.customName || String(colour),
          <GroupStar market={market} group={colour} size={16} />,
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
