import type { UserCard } from '@/data/cards';
import { l10nTranslate } from '@/texts';

/** "Visa ···· 1234": tells it from the user's others before something is done to it. */
export const cardName = ({ organization, cardNumberLast }: UserCard): string =>
  [organization || l10nTranslate('assets_cardTitle'), cardNumberLast && `···· ${cardNumberLast}`]
    .filter(Boolean)
    .join(' ');
