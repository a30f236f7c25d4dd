import { fetchUserCards } from '@/data/cards';
import { lookUp, titleWith } from '@/data/sending';
import { formatSum } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { showCards } from '../showCards';
import { forgetHolder } from './holder/keptHolder';
import { fetchCardType } from './queries';

interface WantedCard {
  readonly cardTypeId: string;
  /** The cards that were there before. */
  readonly others: readonly string[];
  /** What the shop calls it, and in USDT what is put onto it first. */
  readonly shown?: string | { readonly name: string; readonly topUp: string };
}

/** A card is in the list from its payment on. */
export const findNewCard = lookUp('cardApplication', {
  title({ shown }: WantedCard) {
    const { name, topUp = null } = typeof shown === 'object' ? shown : { name: shown };
    const firstTopUp =
      topUp && `${l10nTranslate('assets_rechargeFirstTime')} ${formatSum(topUp, 'USDT')}`;
    return titleWith(l10nTranslate('sending_cardApplication'), name, firstTopUp);
  },
  placed: () => l10nTranslate('assets_openCardApplySuccessContent'),
  async find({ cardTypeId, others }) {
    const cards = await fetchUserCards();
    return cards
      .filter((card) => ['', cardTypeId].includes(card.cardTypeId) && !others.includes(card.id))
      .map(({ id }) => id);
  },
  openRecords: showCards,
});

interface WantedHolder {
  /** The number of the card type in the shop. */
  readonly type: string;
  /** The order under which the exchange knew the holder before; "" for a new one. */
  readonly lastOrder: string;
}

/** Only the order is written down, which changes with everything that is sent in. */
export const findSavedHolder = lookUp('cardHolder', {
  title: () => l10nTranslate('sending_cardHolder'),
  isSetting: true,
  async find({ type, lastOrder }: WantedHolder) {
    const { holderCardVo } = await fetchCardType(type);
    return holderCardVo !== null && holderCardVo.merchantOrderNo !== lastOrder;
  },
  afterwards: ({ type }) => forgetHolder(type),
});
