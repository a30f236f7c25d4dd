/*
 * Offers recommended symbols as cards and adds the chosen ones to the favourites. The choice is
 * derived in each render from the items and the refused keys, and it feeds the cards, the count on
 * the button and the requests.
 */
import { useState } from 'react';
import { addFavourites } from '@/data/favourites';
import { MARKET_TYPES } from '@/data/markets';
import { itemKey, type TabItem } from '@/data/marketTabs';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { RecommendationCard } from './RecommendationCard';

/** What a user without favourites is offered to begin with: all of it, less what they take away. */
export function Recommendations({ items }: { readonly items: readonly TabItem[] }) {
  const t = useText();
  // Holds what was unticked, not what is ticked, so everything starts chosen, including items that
  // arrive later.
  const [refused, setRefused] = useState<readonly string[]>([]);
  const [isBusy, setBusy] = useState(false);
  const chosen = items.filter((item) => !refused.includes(itemKey(item)));
  // With A refused, toggling B gives [A, B], and toggling A again gives [B].
  const toggle = (key: string) =>
    setRefused(refused.includes(key) ? refused.filter((one) => one !== key) : [...refused, key]);
  const add = async () => {
    setBusy(true);
    // `addFavourites` takes one market at a time, so the chosen items are split by market and sent
    // one after another.
    for (const market of MARKET_TYPES) {
      const symbols = chosen.filter((item) => item.market === market).map(({ symbol }) => symbol);
      await addFavourites(market, symbols);
    }
    setBusy(false);
  };
  return (
    <div className="flex h-full flex-col">
      <div className="grid min-h-0 flex-1 auto-rows-min grid-cols-2 gap-3 overflow-y-auto p-4 large:grid-cols-4">
        {items.map((item) => (
          <RecommendationCard
            key={itemKey(item)}
            item={item}
            isChosen={chosen.includes(item)}
            onToggle={() => toggle(itemKey(item))}
          />
        ))}
      </div>
      <div className="px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
        <Button
          label={`${t('market_addOptional')} (${chosen.length})`}
          disabled={chosen.length === 0}
          loading={isBusy}
          onClick={add}
        />
      </div>
    </div>
  );
}
