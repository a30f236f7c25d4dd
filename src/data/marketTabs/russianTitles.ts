/*
 * Swaps known English tab titles for Russian ones on copies of the tabs: on the top level for each
 * tab, one level down only where the parent's fixedType is "TRADFI".
 */
import type { MarketTab } from './MarketTab';

const TABS: Record<string, string> = {
  tradfi: 'Традиционные финансы',
  crypto: 'Криптовалюты',
};
const TRADFI_TABS: Record<string, string> = { stocks: 'Акции', indices: 'Индексы' };

/**
 * Spaces around a title and its case don't matter, so " Stocks" becomes "Акции". A title that the
 * table lacks stays as it is.
 */
const translate = (tab: MarketTab, titles: Record<string, string>): MarketTab => ({
  ...tab,
  title: titles[tab.title.trim().toLowerCase()] ?? tab.title,
});

/** The exchange sends these titles in English to Russian readers. */
export const withRussianTitles = (tabs: readonly MarketTab[]): readonly MarketTab[] =>
  tabs.map((tab) => ({
    ...translate(tab, TABS),
    children:
      tab.fixedType === 'TRADFI'
        ? tab.children.map((child) => translate(child, TRADFI_TABS))
        : tab.children,
  }));
