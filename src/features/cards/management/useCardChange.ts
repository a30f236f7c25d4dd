import { CARD_API, fetchUserCards, isCardActionAvailable, type UserCard } from '@/data/cards';
import { useIsSending } from '@/data/sending';
import { CARD_STATE, type CardState } from '@/lib/cards';
import { anything } from '@/lib/read';
import { withTimeout } from '@/lib/withTimeout';
import { failureMessageOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { endResendPauses, verifyForAction } from '@/views/security/verification';
import { queueOutcomeDialog, sendAndShowOutcome } from '@/views/sending';
import { cardName } from '../cardName';
import { useReloadCards } from '../useReloadCards';
import { type CardChange, cardChangeLookUp } from './cardChange.lookUp';
import { confirmFreezing } from './confirmFreezing';
import type { FreezingChange } from './freezingTexts';

const keyOf = ({ id }: UserCard) => `card ${id}`;
/**
 * Separate key: a user who has lost their card must be able to freeze it while other changes are
 * pending.
 */
const freezingKey = ({ id }: UserCard) => `frozen card ${id}`;

/** `rollbackType` for dismissing a failed change, by the state of the card. */
const ROLLBACK_TYPES: Readonly<Partial<Record<CardState, number>>> = {
  [CARD_STATE.freezeFailed]: 1,
  [CARD_STATE.unfreezeFailed]: 2,
  [CARD_STATE.cancelFailed]: 3,
};

const OUTCOME_TEXTS = {
  freeze: { placed: 'cards_freezeRequested', refused: 'cards_freezeRefused' },
  unfreeze: { placed: 'cards_unfreezeRequested', refused: 'cards_unfreezeRefused' },
} as const;

/** Maximum time to load the state of the card. The user must soon learn that it isn't frozen. */
const TIMEOUT_MS = 3000;

/**
 * Returns whether the card still allows the change after a refusal, so that other verification
 * codes could help. Also true if the cards can't be loaded in time.
 */
const isStillAllowed = async ({ id }: UserCard, change: FreezingChange) => {
  const cards = await withTimeout(fetchUserCards(), TIMEOUT_MS).catch(() => null);
  const card = cards?.find((userCard) => userCard.id === id);
  return !cards || (card !== undefined && isCardActionAvailable(change, card));
};

/**
 * Returns the actions that change a card. They always apply to the card that was tapped, even if
 * the list changes in the meantime.
 */
export function useCardChange(card: UserCard) {
  const reload = useReloadCards();
  const { run } = useBusy();
  const { cardNo, status, merchantOrderNo } = card;
  const actionOf = (change: CardChange, path: string, body: object) => ({
    key: keyOf(card),
    path: `${CARD_API}/user/${path}`,
    body,
    read: anything,
    lookUp: cardChangeLookUp({
      cardNo,
      order: merchantOrderNo,
      change,
      from: status,
      shown: cardName(card),
    }),
  });

  async function changeFreezing(change: FreezingChange) {
    const operationType = change === 'freeze' ? 1 : 2;
    const action = actionOf(change, 'freezeThaw', { cardNo, operationType, remark: '' });
    const isStillHere = createStillHereCheck();
    let isImpossible = false;
    const outcome = await sendAndShowOutcome(
      {
        ...action,
        ...(change === 'freeze' && { key: freezingKey(card), mayRepeat: true }),
        verification: verifyForAction('card'),
      },
      {
        placed: l10nTranslate(OUTCOME_TEXTS[change].placed),
        async isFinal() {
          isImpossible = !(await isStillAllowed(card, change));
          return isImpossible;
        },
        async onRefused(refusal) {
          const defaultMessage = l10nTranslate(OUTCOME_TEXTS[change].refused);
          // Show the exchange's reason only if other codes could help.
          const canRetry = !isImpossible && (await isStillAllowed(card, change));
          const message = canRetry ? failureMessageOf(refusal, defaultMessage) : defaultMessage;
          const confirmText = l10nTranslate('sending_iKnow');
          const show = () => confirm({ title: action.lookUp.title(), message, confirmText });
          // Use a dialog: users who have lost their card must not miss that it can still be used.
          if (message) await queueOutcomeDialog(show, { isStillHere: isStillHere() });
        },
      },
    );
    // The verification codes are used up, so new ones can be sent immediately. The sheet for codes
    // doesn't do this if the outcome is found only later.
    if (outcome?.kind === 'placed') endResendPauses();
    if (outcome) void reload();
  }
  async function dismissFailedChange() {
    const rollbackType = status && ROLLBACK_TYPES[status];
    if (!rollbackType) return;
    const action = actionOf('giveUp', 'failStatusRollback', { cardNo, rollbackType });
    if (await sendAndShowOutcome(action)) void reload();
  }
  async function deleteCard() {
    const isSure = await confirm({
      title: cardName(card),
      message: l10nTranslate('assets_deleteCardAlert'),
      confirmText: l10nTranslate('common_confirm'),
      cancelText: l10nTranslate('common_cancel'),
      buttonLayout: 'horizontal',
    });
    if (!isSure) return;
    if (await sendAndShowOutcome(actionOf('delete', 'deleteCard', { merchantOrderNo })))
      void reload();
  }
  return {
    isBusy: useIsSending(keyOf(card)),
    isFreezing: useIsSending(freezingKey(card)),
    askToChangeFreezing: async (change: FreezingChange) => {
      if (await run(() => confirmFreezing(change, card))) await changeFreezing(change);
    },
    changeFreezing,
    dismissFailedChange,
    deleteCard,
  };
}
