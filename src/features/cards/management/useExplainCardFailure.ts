import type { UserCard } from '@/data/cards';
import { CARD_STATE, type CardState } from '@/lib/cards';
import { l10nTranslate } from '@/texts';
import { showFailureReason } from '../showFailureReason';
import { useCardChange } from './useCardChange';

const { failed, cancelFailed, freezeFailed, unfreezeFailed } = CARD_STATE;

const TITLES: Readonly<Partial<Record<CardState, string>>> = {
  [failed]: 'assets_applyCardFailedReasonTitle',
  [cancelFailed]: 'assets_cancelCardFailedReasonTitle',
  [freezeFailed]: 'assets_freezeCardFailedReasonTitle',
  [unfreezeFailed]: 'assets_unfreezeCardFailedReasonTitle',
};

const AGAIN = { choice: 'again', label: 'cards_applyAgain' } as const;
const GIVE_UP = { choice: 'giveUp', label: 'assets_cancelApply' } as const;
const DELETE = { choice: 'delete', label: 'assets_deleteCard' } as const;

/**
 * Returns a function that shows why the last change to a card has failed, and does what the user
 * chooses next. Undefined if nothing has failed. `apply` opens the card shop, or is undefined if
 * the user can't have another card.
 */
export function useExplainCardFailure(card: UserCard, apply: (() => void) | undefined) {
  const { changeFreezing, giveUp, remove } = useCardChange(card);
  const { status, remark } = card;

  function waysOn() {
    if (status === cancelFailed) return { main: { ...GIVE_UP, label: 'assets_gotIt' } };
    if (status !== failed) return { main: AGAIN, other: GIVE_UP };
    return apply ? { main: AGAIN, other: DELETE } : { main: DELETE };
  }
  async function explain(title: string) {
    const choice = await showFailureReason<'again' | 'giveUp' | 'delete'>(
      l10nTranslate(title),
      remark,
      waysOn(),
    );
    if (choice === 'giveUp') await giveUp();
    if (choice === 'delete') await remove();
    if (choice !== 'again') return;
    if (status === failed) apply?.();
    else await changeFreezing(status === freezeFailed ? 'freeze' : 'unfreeze');
  }
  const title = status && TITLES[status];
  return title ? () => explain(title) : undefined;
}
