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

const TRY_AGAIN = { choice: 'again', label: 'cards_applyAgain' } as const;
const DISMISS = { choice: 'giveUp', label: 'assets_cancelApply' } as const;
const DELETE = { choice: 'delete', label: 'assets_deleteCard' } as const;

/**
 * Returns a function that shows why the last change to a card has failed, and does what the user
 * chooses next. Undefined if nothing has failed. `apply` opens the card shop, or is undefined if
 * the user can't have another card.
 */
export function useExplainCardFailure(card: UserCard, apply: (() => void) | undefined) {
  const { changeFreezing, dismissFailedChange, deleteCard } = useCardChange(card);
  const { status, remark } = card;

  function nextSteps() {
    // After a failed cancellation of the card, "Got it" also dismisses the failure.
    if (status === cancelFailed) return { main: { ...DISMISS, label: 'assets_gotIt' } };
    if (status !== failed) return { main: TRY_AGAIN, other: DISMISS };
    return apply ? { main: TRY_AGAIN, other: DELETE } : { main: DELETE };
  }
  async function explain(title: string) {
    const choice = await showFailureReason<'again' | 'giveUp' | 'delete'>(
      l10nTranslate(title),
      remark,
      nextSteps(),
    );
    if (choice === 'giveUp') await dismissFailedChange();
    if (choice === 'delete') await deleteCard();
    if (choice !== 'again') return;
    if (status === failed) apply?.();
    else await changeFreezing(status === freezeFailed ? 'freeze' : 'unfreeze');
  }
  const title = status && TITLES[status];
  return title ? () => explain(title) : undefined;
}
