import { fetchUserCards, type UserCard } from '@/data/cards';
import { defineLookUp, titleWith } from '@/data/sending';
import { CARD_STATE, type CardState } from '@/lib/cards';
import { l10nTranslate } from '@/texts';
import { openCardsPage } from '../openCardsPage';

/** `giveUp` dismisses a failed change, so that the card returns to its previous state. */
export type CardChange = 'freeze' | 'unfreeze' | 'giveUp' | 'delete';

interface RequestedChange {
  readonly cardNo: string;
  /**
   * Order number of the card, which is needed to delete it. Identifies cards without a `cardNo`,
   * and can itself be empty.
   */
  readonly order: string;
  readonly change: CardChange;
  /** State of the card before the change. */
  readonly from: CardState | null;
  /** Name of the card. */
  readonly shown?: string;
}

const TITLES: Readonly<Record<CardChange, string>> = {
  freeze: 'cards_freezeCard',
  unfreeze: 'cards_unfreezeCard',
  giveUp: 'sending_cardChange',
  delete: 'assets_deleteCard',
};

const { freezing, frozen, freezeFailed, unfreezing, active, unfreezeFailed } = CARD_STATE;

const RESULTS = {
  freeze: {
    done: [freezing, frozen],
    failed: freezeFailed,
    failedText: 'assets_cardStatusFreezeFailed',
  },
  unfreeze: {
    done: [unfreezing, active],
    failed: unfreezeFailed,
    failedText: 'assets_cardStatusUnfreezeFailed',
  },
} as const;

export const cardChangeLookUp = defineLookUp('cardChange', {
  title: ({ change, shown }: RequestedChange) => titleWith(l10nTranslate(TITLES[change]), shown),
  openRecords: openCardsPage,
  async find({ cardNo, order, change, from }) {
    const isChangedCard = (card: UserCard) =>
      order ? card.merchantOrderNo === order : card.cardNo === cardNo;
    const card = (await fetchUserCards()).find(isChangedCard);
    if (change === 'delete') return !card;
    if (!card || card.status === from) return false;
    if (change === 'giveUp') return true;
    const { done, failed, failedText } = RESULTS[change];
    if (card.status === failed) return { deviationText: l10nTranslate(failedText) };
    return (done as readonly (CardState | null)[]).includes(card.status);
  },
});
