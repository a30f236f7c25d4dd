/*
 * Shows a horizontal strip of cards with the top symbols of a ranking, as configured for the tab.
 * `TopSymbolStrip` checks the configuration and finds the child tab to rank, `TopSymbols` gets the
 * ranked items, and each `TopCard` reads its own price and change. If the configuration is
 * incomplete, the source isn't found or the ranking is empty, nothing is rendered, not even the
 * title.
 */
import { type SymbolRef, useMiniChart, useSymbolCoins, useTicker } from '@/data/markets';
import {
  itemKey,
  type MarketTab,
  type TabItem,
  type TradfiBoardConfig,
  toTabListConfig,
} from '@/data/markets/tabs';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { Sparkline } from '@/ui-kit/Sparkline/Sparkline';
import { openChart, SymbolIcon, usePricePrecision } from '@/views/markets';
import { isTopRule, useTopItems } from './rankTopItems';

interface TopSymbolStripProps {
  readonly tab: MarketTab;
  readonly config: TradfiBoardConfig;
}

/** Returns the child tab whose symbols are ranked. */
function sourceOf(tab: MarketTab, { gainersSource }: TradfiBoardConfig): MarketTab | undefined {
  // `ALL` is looked up by category, and any other value is compared with the IDs as text: `'12'`
  // finds the child with ID 12. Without a match the result is undefined, and the strip is left
  // out.
  const isAll = gainersSource === 'ALL';
  return tab.children.find(({ id, tradfiCategory }) =>
    isAll ? tradfiCategory === 'ALL' : String(id) === gainersSource,
  );
}

/**
 * Separate from `TopSymbols` because hooks must not follow a conditional return. This way, the
 * ranking is requested only for a valid configuration.
 */
export function TopSymbolStrip({ tab, config }: TopSymbolStripProps) {
  const { gainersEnabled, gainersCount, gainersTitle, gainersRule } = config;
  const source = sourceOf(tab, config);
  // The flag is a number, so it is compared with 1. A count of 0 or an empty title also turns the
  // strip off.
  const isEnabled = gainersEnabled === 1 && gainersCount > 0 && gainersTitle !== '';
  if (!isEnabled || !source || !isTopRule(gainersRule)) return null;
  return <TopSymbols tab={tab} source={source} config={config} />;
}

/** Top symbols of the ranking, side by side. */
function TopSymbols({ tab, source, config }: TopSymbolStripProps & { readonly source: MarketTab }) {
  const { gainersRule, gainersCount, gainersTitle, showSpark } = config;
  // Must stay above the return for an empty ranking, so that the hook runs at every render.
  const items = useTopItems(toTabListConfig(tab, source), gainersRule, gainersCount);
  if (items.length === 0) return null;
  return (
    <section>
      <h2 className="pt-4 pb-3 font-bold text-16">{gainersTitle}</h2>
      <div className="-mx-4 flex gap-3 overflow-x-auto px-4 [scrollbar-width:none]">
        {items.map((item) => (
          <TopCard key={itemKey(item)} item={item} hasChart={showSpark === 1} />
        ))}
      </div>
    </section>
  );
}

interface TopCardProps {
  readonly item: TabItem;
  readonly hasChart: boolean;
}

function TopCard({ item, hasChart }: TopCardProps) {
  const { market, symbol, displayName } = item;
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  // Also decides the colour of the curve. `Number(undefined)` is NaN, and NaN < 0 is false, so a
  // curve without a known change has the colour of a rise, as does one with a change of 0.
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  return (
    <PressableSurface
      onClick={() => openChart(item)}
      className="w-36 shrink-0 rounded-xl bg-surface p-3 text-start"
    >
      <span className="flex items-center gap-2.5">
        <SymbolIcon market={market} symbol={symbol} size={24} />
        <span className="min-w-0">
          <span className="block truncate font-bold text-14">
            {useSymbolCoins(market, symbol).base}
          </span>
          <span className="block truncate text-11 text-tertiary">{displayName}</span>
        </span>
      </span>
      {hasChart && <TopCardCurve market={market} symbol={symbol} isFall={Number(change) < 0} />}
      <span className="mt-1.5 flex items-baseline justify-between gap-1">
        <ShrinkText className="font-bold text-14">
          <PriceText price={price} decimals={usePricePrecision(market, symbol)} />
        </ShrinkText>
        <PriceChangeText rate={change} className="text-12" />
      </span>
    </PressableSurface>
  );
}

/**
 * A component of its own, so that chart data is requested just for cards that show a curve.
 */
function TopCardCurve({ market, symbol, isFall }: SymbolRef & { readonly isFall: boolean }) {
  // Without chart data, the curve gets an empty array but keeps its height, so the card doesn't
  // jump when the data arrives.
  const chart = useMiniChart(market, symbol) ?? [];
  return (
    <span className={`mt-1.5 block h-10 ${isFall ? 'text-fall' : 'text-rise'}`}>
      <Sparkline values={chart.map(Number)} width={120} height={40} />
    </span>
  );
}
