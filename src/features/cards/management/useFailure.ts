import type { UserCard } from '@/data/cards';
import { CARD_STATE, type CardState } from '@/lib/cards';
import { l10nTranslate } from '@/texts';
import { showReason } from '../showReason';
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
 * Says why the last thing that was wanted of a card has failed, and goes the way on that the user
 * takes. `apply` leads to the shop, where there is room for another card.
 */
export function useFailure(card: UserCard, apply: (() => void) | undefined) {
  const { changeFreezing, giveUp, remove } = useCardChange(card);
  const { status, remark } = card;

  function waysOn() {
    if (status === cancelFailed) return { main: { ...GIVE_UP, label: 'assets_gotIt' } };
    if (status !== failed) return { main: AGAIN, other: GIVE_UP };
    return apply ? { main: AGAIN, other: DELETE } : { main: DELETE };
  }
  async function explain(title: string) {
    const choice = await showReason<'again' | 'giveUp' | 'delete'>(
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
