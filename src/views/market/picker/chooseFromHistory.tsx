import type { MarketType } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { BrowseHistory } from './BrowseHistory';
import type { SymbolPick } from './SymbolPick';

/** The symbols of these markets that the user went to last. */
export const chooseFromHistory = (markets: readonly MarketType[]) =>
  openSheet<SymbolPick>({
    title: l10nTranslate('market_browseRecord'),
    padding: 'none',
    content: (close) => <BrowseHistory markets={markets} onChoose={close} />,
  });
