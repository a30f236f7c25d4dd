/*
 * Shows whether a symbol is in a favourite group and toggles that on a tap. The group number comes
 * from a hook, with 0 for a symbol in no group, so the star keeps no copy of it that could go out
 * of step. The only state of its own is a flag that marks the star for its animation until that
 * has ended.
 */
import { Star } from 'lucide-react';
import { useState } from 'react';
import type { SymbolRef } from '@/data/markets';
import { toggleFavourite, useFavouriteGroup } from '@/data/markets/favourites';
import { currentSession, isSignedIn } from '@/session';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { GroupStar } from '../rows/GroupStar';
import './favouriteStar.css';

const SIZE = 20;

/** Button that adds a symbol to the favourites or removes it. */
export const FavouriteStar = (props: SymbolRef) => (
  // The key resets the animation when the page switches to another symbol.
  <SymbolStar key={`${props.market} ${props.symbol}`} {...props} />
);

function SymbolStar({ market, symbol }: SymbolRef) {
  const t = useText();
  const group = useFavouriteGroup(market, symbol);
  const [isJustAdded, setJustAdded] = useState(false);
  const toggle = () => {
    // `group` is still the value from before the tap, so 0 means that this tap adds. Signed out,
    // the flag stays off. The mark also waits for `group > 0`, so it appears together with the
    // filled star.
    setJustAdded(group === 0 && isSignedIn(currentSession()));
    void toggleFavourite(market, symbol);
  };
  return (
    <PressableSurface
      aria-label={t('market_favorites')}
      aria-pressed={group > 0}
      onClick={toggle}
      className="touch-target inline-grid shrink-0 place-items-center rounded-full p-1.5"
    >
      <span
        data-just-added={(isJustAdded && group > 0) || undefined}
        onAnimationEnd={() => setJustAdded(false)}
        className="favourite-star"
      >
        {group > 0 ? (
          <GroupStar market={market} group={group} size={SIZE} />
        ) : (
          <Icon icon={Star} size={SIZE} className="text-tertiary" />
        )}
      </span>
    </PressableSurface>
  );
}
