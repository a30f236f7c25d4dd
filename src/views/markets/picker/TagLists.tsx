/*
 * Splits the symbols of one quote coin into tabs by tag and shows a sortable list in each. The
 * tags come from a hook, and a string made of id and name stands for a tag wherever a tab is
 * selected or looked up. The tab bar and the option sheet behind its button change the same state,
 * so they agree on the selection. With a single tab the bar is left out.
 */
import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import {
  type MarketListQuery,
  type MarketType,
  marketListKey,
  type SymbolTag,
  useMarketList,
  useSymbolTags,
} from '@/data/markets';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { NewListings } from '../lists/NewListings';
import { SymbolList } from '../lists/SymbolList';
import type { SymbolPick } from './SymbolPick';

interface TagListsProps {
  readonly market: MarketType;
  readonly quote: string;
  readonly onChoose: (pick: SymbolPick) => void;
}

/** The `id` alone isn't unique: the exchange sends some tags without one. */
const tabValueOf = ({ id, tagName }: SymbolTag) => [id, tagName].join(' ');

/** Symbols of one quote coin: a tab with all of them, then one for each tag, such as "DeFi". */
export function TagLists({ market, quote, onChoose }: TagListsProps) {
  const t = useText();
  const tags = useSymbolTags(market, quote);
  const [selectedTab, setSelectedTab] = useState('');
  // A tag without a name gets the general label, here and in the option sheet, which takes its
  // labels from these tabs.
  const tabs = tags.map((tag) => ({
    value: tabValueOf(tag),
    label: tag.tagName || t('market_transferAll'),
  }));
  // Picks from any tag report just the quote coin. The `tag` of a pick is meant for the
  // favourites, not for the tags shown here.
  const pick = (symbol: string) => onChoose({ market, symbol, quote, tag: '' });
  const chooseTag = async () => {
    // If no tab has the selected value, `findIndex` gives -1 and `Math.max` turns it into 0, so
    // the sheet marks the first option.
    const index = await chooseOption({
      title: t('trade_selectType'),
      options: tabs.map(({ label }) => label),
      selected: Math.max(
        tabs.findIndex(({ value }) => value === selectedTab),
        0,
      ),
    });
    // The comparison with undefined matters: index 0 is falsy, so a plain truth check would ignore
    // the first option. The index refers to the tabs of the render in which the sheet was opened,
    // the same ones that its options were made from, even if the tags have changed since.
    const tab = index !== undefined && tabs[index];
    if (tab) setSelectedTab(tab.value);
  };
  return (
    <div className="flex h-full flex-col">
      <Tabs tabs={tabs} value={selectedTab} onChange={setSelectedTab}>
        {tabs.length > 1 && (
          <TabBar
            size="small"
            trailing={
              <PressableSurface
                onClick={chooseTag}
                className="touch-target me-4 flex shrink-0 items-center rounded font-medium text-12 text-secondary"
              >
                {t('common_more')}
                <Icon icon={ChevronDown} size={16} />
              </PressableSurface>
            }
          />
        )}
        <TabPages>
          {(value) => {
            // Turns the tab's value back into its tag. If the tags no longer contain it, the query
            // has no tag.
            const selectedTag = tags.find((tag) => tabValueOf(tag) === value);
            return <TagList query={{ market, quote, tag: selectedTag }} onChoose={pick} />;
          }}
        </TabPages>
      </Tabs>
    </div>
  );
}

interface TagListProps {
  readonly query: MarketListQuery;
  readonly onChoose: (symbol: string) => void;
}

/**
 * Puts the new listings above the rows of the general tab only. A missing tag doesn't count as
 * that tab, since undefined isn't equal to 0, so such a list has no carousel.
 */
function TagList({ query, onChoose }: TagListProps) {
  const { market, quote = '', tag } = query;
  // Only the tab with all symbols has a tag without symbols of its own.
  const showsAllSymbols = tag?.symbols.length === 0;
  return (
    <SymbolList
      market={market}
      list={useMarketList(query)}
      listKey={marketListKey(query)}
      onChoose={onChoose}
      above={showsAllSymbols && <NewListings market={market} quote={quote} onChoose={onChoose} />}
    />
  );
}
