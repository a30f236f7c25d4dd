/*
 * Shows one round button per colour group of the market, with a check mark on the group that the
 * symbol is in. A tap first tells the parent that a choice was made and then passes the colour to
 * the favourites.
 */
import { Check } from 'lucide-react';
import type { SymbolRef } from '@/data/markets';
import {
  chooseFavouriteGroup,
  useColourGroups,
  useFavouriteGroup,
} from '@/data/markets/favourites';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { GroupStar } from '../rows/GroupStar';

interface FavouriteColourChoiceProps extends SymbolRef {
  /**
   * Called on each tap, before the change is made. The quick menu closes itself here.
   */
  readonly onChosen: () => void;
}

/**
 * Colours for marking a favourite. A tap on the current colour removes the symbol from the
 * favourites.
 */
export function FavouriteColourChoice({ market, symbol, onChosen }: FavouriteColourChoiceProps) {
  const groups = useColourGroups(market);
  const currentGroup = useFavouriteGroup(market, symbol);
  return (
    <div className="flex justify-between border-b px-3 pb-1">
      {groups.map(({ colorType, customName }) => (
        <PressableSurface
          key={colorType}
          aria-label={customName || String(colorType)}
          aria-pressed={colorType === currentGroup}
          onClick={() => {
            // The menu closes at once instead of waiting for the change. The call below is the
            // same for the current colour, so it is `chooseFavouriteGroup` that turns such a tap
            // into a removal.
            onChosen();
            void chooseFavouriteGroup(market, symbol, colorType);
          }}
          className="relative grid size-11 place-items-center rounded-full"
        >
          <GroupStar market={market} group={colorType} size={24} />
          {colorType === currentGroup && (
            <Icon icon={Check} size={12} className="absolute text-black" />
          )}
        </PressableSurface>
      ))}
    </div>
  );
}
