import type { MarketType } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { ColourGroupList } from './ColourGroupList';

/** What the colours of the favourites mean to the user, to be named by them. */
export const openColourGroups = (market: MarketType) =>
  openSheet({
    title: l10nTranslate('market_colorGroups'),
    padding: 'none',
    content: () => <ColourGroupList market={market} />,
  });
