import { fetchUserCards } from '@/data/cards';
import { defineLookUp, titleWith } from '@/data/sending';
import { formatCoinAmount } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { openCardsPage } from '../openCardsPage';
import { deleteHolderDraft } from './holder/holderDraft';
import { fetchCardType } from './queries';

interface PaidCard {
  readonly cardTypeId: string;
  /** IDs of the cards that the user had before. */
  readonly others: readonly string[];
  /**
   * Name of the card type, and the first top-up in USDT. Older app versions stored only the name.
   */
  readonly shown?: string | { readonly name: string; readonly topUp: string };
}

/** A new card is in the user's list as soon as it is paid. */
export const cardApplicationLookUp = defineLookUp('cardApplication', {
  title({ shown }: PaidCard) {
    const { name, topUp = null } = typeof shown === 'object' ? shown : { name: shown };
    const firstTopUp =
      topUp && `${l10nTranslate('assets_rechargeFirstTime')} ${formatCoinAmount(topUp, 'USDT')}`;
    return titleWith(l10nTranslate('sending_cardApplication'), name, firstTopUp);
  },
  successText: () => l10nTranslate('assets_openCardApplySuccessContent'),
  async find({ cardTypeId, others }) {
    const cards = await fetchUserCards();
    return cards
      .filter((card) => ['', cardTypeId].includes(card.cardTypeId) && !others.includes(card.id))
      .map(({ id }) => id);
  },
  openRecords: openCardsPage,
});

interface SubmittedHolder {
  /** Number of the card type in the shop. */
  readonly type: string;
  /** `merchantOrderNo` of the holder before the data was submitted, or "" for a new holder. */
  readonly lastOrder: string;
}

/**
 * Stores no personal data on the device, only the order number, which changes each time the
 * holder's data is submitted.
 */
export const cardHolderLookUp = defineLookUp('cardHolder', {
  title: () => l10nTranslate('sending_cardHolder'),
  isSetting: true,
  async find({ type, lastOrder }: SubmittedHolder) {
    const { holderCardVo } = await fetchCardType(type);
    return holderCardVo !== null && holderCardVo.merchantOrderNo !== lastOrder;
  },
  afterwards: ({ type }) => deleteHolderDraft(type),
});
