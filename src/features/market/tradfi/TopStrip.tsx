/*
 * Shows a strip of top-ranked symbols above which stands a configured title. `TopStrip` checks the
 * configuration and finds the child tab to rank; `Ranking` then loads that tab's list and draws a
 * card for each item.
 */
import { itemKey, type MarketTab, type TradfiBoardConfig, tabListOf } from '@/data/marketTabs';
import { isTopRule } from './rankTopItems';
import { TopCard } from './TopCard';
import { useTopItems } from './useTopItems';

interface TopStripProps {
  readonly tab: MarketTab;
  readonly config: TradfiBoardConfig;
}

/** The tab whose symbols are ranked. */
function sourceOf(tab: MarketTab, { gainersSource }: TradfiBoardConfig): MarketTab | undefined {
  // 'ALL' is matched against the category of a child; other values are compared with its id as
  // text, so '12' finds the child with id 12.
  const isAll = gainersSource === 'ALL';
  return tab.children.find(({ id, tradfiCategory }) =>
    isAll ? tradfiCategory === 'ALL' : String(id) === gainersSource,
  );
}

export function TopStrip({ tab, config }: TopStripProps) {
  const { gainersEnabled, gainersCount, gainersTitle, gainersRule } = config;
  const source = sourceOf(tab, config);
  const isWanted = gainersEnabled === 1 && gainersCount > 0 && gainersTitle !== '';
  // `Ranking` is a component of its own so that its hook runs only once there is a source and a
  // known rule.
  if (!isWanted || !source || !isTopRule(gainersRule)) return null;
  return <Ranking tab={tab} source={source} config={config} />;
}

/** The first of a ranking, side by side. */
function Ranking({ tab, source, config }: TopStripProps & { readonly source: MarketTab }) {
  const { gainersRule, gainersCount, gainersTitle, showSpark } = config;
  const items = useTopItems(tabListOf(tab, source), gainersRule, gainersCount);
  // Leaves out the title too, so no heading stands over an empty strip.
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
