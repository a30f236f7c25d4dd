/*
 * Shows recommended symbols as cards, with a button that adds the ticked ones to the favourites.
 * `Recommendations` owns the selection and derives it at each render from `items` and the keys
 * that were deselected; a card gets just a flag and a callback. A tap on a card opens its chart,
 * and its checkbox changes the selection.
 */
import { useState } from 'react';
import { useTicker } from '@/data/markets';
import { addRecommendedFavourites } from '@/data/markets/favourites';
import { itemKey, type TabItem } from '@/data/markets/tabs';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Checkbox } from '@/ui-kit/CheckRow/Checkbox';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import {
  openChart,
  SymbolBadges,
  SymbolIcon,
  SymbolName,
  usePricePrecision,
} from '@/views/markets';

/** Suggestions for users who have no favourites. All are selected at first. */
export function Recommendations({ items }: { readonly items: readonly TabItem[] }) {
  const t = useText();
  // Holds the deselected keys instead of the selected ones, so an item that joins `items` later
  // starts out selected. With four items and one key in here, the button shows 3.
  const [deselected, setDeselected] = useState<readonly string[]>([]);
  const { isBusy, run } = useBusy({ blocksPage: false });
  // Filters the current `items`, so a key whose item is gone affects neither the number nor what
  // is added. The result holds the same objects as `items`, which the `selected.includes(item)`
  // below relies on, as it compares by reference.
  const selected = items.filter((item) => !deselected.includes(itemKey(item)));
  // Builds a new array in both cases, because React skips the update if the state is set to the
  // same reference.
  const toggle = (key: string) =>
    setDeselected(
      deselected.includes(key) ? deselected.filter((other) => other !== key) : [...deselected, key],
    );
  return (
    <div className="flex h-full flex-col">
      <div className="grid min-h-0 flex-1 auto-rows-min grid-cols-2 gap-3 overflow-y-auto p-4 large:grid-cols-4">
        {items.map((item) => (
          <RecommendationCard
            key={itemKey(item)}
            item={item}
            isSelected={selected.includes(item)}
            onToggle={() => toggle(itemKey(item))}
          />
        ))}
      </div>
      <div className="px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
        <Button
          label={`${t('market_addOptional')} (${selected.length})`}
          disabled={selected.length === 0}
          loading={isBusy}
          onClick={() => run(() => addRecommendedFavourites(selected))}
        />
      </div>
    </div>
  );
}

interface RecommendationCardProps {
  readonly item: TabItem;
  readonly isSelected: boolean;
  readonly onToggle: () => void;
}

/**
 * The checkbox lies over the pressable surface as its sibling, not inside it. A click on it
 * therefore doesn't bubble to the surface, which would open the chart as well.
 */
function RecommendationCard({ item, isSelected, onToggle }: RecommendationCardProps) {
  const { market, symbol } = item;
  // Without a ticker, this and the change below are undefined, and the texts have to cope with
  // that.
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  return (
    <div className="relative">
      <PressableSurface
        onClick={() => openChart(item)}
        className="flex h-23 w-full flex-col justify-between rounded-xl bg-surface p-3 text-start"
      >
        <span className="flex w-full items-center gap-2 pe-6">
          <SymbolIcon market={market} symbol={symbol} size={24} />
          <span className="min-w-0">
            <SymbolName market={market} symbol={symbol} className="text-14" />
            <SymbolBadges market={market} symbol={symbol} />
          </span>
        </span>
        <span className="flex w-full items-baseline justify-between gap-1">
          <ShrinkText className="font-semibold text-14">
            <PriceText price={price} decimals={usePricePrecision(market, symbol)} />
          </ShrinkText>
          <PriceChangeText rate={change} className="text-12" />
        </span>
      </PressableSurface>
      <span className="absolute end-3 top-4">
        <Checkbox checked={isSelected} onChange={onToggle} label={symbol} />
      </span>
    </div>
  );
}
