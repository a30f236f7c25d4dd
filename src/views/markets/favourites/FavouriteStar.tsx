import { Star } from 'lucide-react';
import { useState } from 'react';
import type { Listed } from '@/data/markets';
import { toggleFavourite, useFavourite } from '@/data/markets/favourites';
import { currentSession, isSignedIn } from '@/session';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { GroupStar } from '../rows/GroupStar';
import './favouriteStar.css';

const SIZE = 20;

/** Marks a symbol as a favourite, and takes the mark away. */
export const FavouriteStar = (props: Listed) => (
  // A page that turns to another symbol gets another star: the joy was about this one.
  <SymbolStar key={`${props.market} ${props.symbol}`} {...props} />
);

function SymbolStar({ market, symbol }: Listed) {
  const t = useText();
  const group = useFavourite(market, symbol);
  const [isJoyful, setJoyful] = useState(false);
  const toggle = () => {
    setJoyful(group === 0 && isSignedIn(currentSession()));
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
        data-joyful={(isJoyful && group > 0) || undefined}
        onAnimationEnd={() => setJoyful(false)}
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
