import type { UserCard } from '@/data/cards';
import { l10nTranslate } from '@/texts';

/** Returns a name such as "Visa ···· 1234", so that the user can tell their cards apart. */
export const cardName = ({ organization, cardNumberLast }: UserCard): string =>
  [organization || l10nTranslate('assets_cardTitle'), cardNumberLast && `···· ${cardNumberLast}`]
    .filter(Boolean)
    .join(' ');
