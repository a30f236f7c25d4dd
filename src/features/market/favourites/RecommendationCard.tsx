/*
 * Shows a recommended symbol with its live price and change, and a checkbox to keep or drop it. A
 * tap on the card opens the chart, while the checkbox reports to the owner, which holds the
 * choice.
 */
import { useTicker } from '@/data/markets';
import type { TabItem } from '@/data/marketTabs';
import { ChangeText } from '@/ui-kit/Change/ChangeText';
import { Checkbox } from '@/ui-kit/CheckRow/Checkbox';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { SymbolBadges, SymbolIcon, SymbolName, usePricePrecision } from '@/views/market';
import { openChart } from '../components/openChart';

interface RecommendationCardProps {
  readonly item: TabItem;
  readonly isChosen: boolean;
  /**
   * Carries no value: the owner flips the choice itself and passes it back as `isChosen`.
   */
  readonly onToggle: () => void;
}

export function RecommendationCard({ item, isChosen, onToggle }: RecommendationCardProps) {
  const { market, symbol } = item;
  // There may be no ticker yet, in which case the price and the change are undefined.
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  // The checkbox lies over the card as a sibling, not inside it, so ticking it does not also open
  // the chart. `usePricePrecision` is a hook although it is called within the markup, so it must
  // not become conditional.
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
          <PriceText
            price={price}
            places={usePricePrecision(market, symbol)}
            className="min-w-0 truncate font-semibold text-14"
          />
          <ChangeText rate={change} className="text-12" />
        </span>
      </PressableSurface>
      <span className="absolute end-3 top-4">
        <Checkbox checked={isChosen} onChange={onToggle} label={symbol} />
      </span>
    </div>
  );
}
