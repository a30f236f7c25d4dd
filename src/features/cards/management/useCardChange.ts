import { CARD_API, canDo, fetchUserCards, type UserCard } from '@/data/cards';
import { useIsSending } from '@/data/sending';
import { CARD_STATE, type CardState } from '@/lib/cards';
import { anything } from '@/lib/read';
import { withinTime } from '@/lib/withinTime';
import { reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { endResendPauses, proveFor } from '@/views/security/verification';
import { sendAndTell, tellInTurn } from '@/views/sending';
import { cardName } from '../cardName';
import { useReloadCards } from '../reloadCards';
import { type Change, findCardChange } from './change.lookUp';
import { confirmFreezing } from './confirmFreezing';
import type { Freezing } from './freezing';

const keyOf = ({ id }: UserCard) => `card ${id}`;
/** Who has lost a card waits for nothing else. */
const freezingKey = ({ id }: UserCard) => `frozen card ${id}`;

/** By the numbers that the exchange has for what is given up. */
const GIVEN_UP: Readonly<Partial<Record<CardState, number>>> = {
  [CARD_STATE.freezeFailed]: 1,
  [CARD_STATE.unfreezeFailed]: 2,
  [CARD_STATE.cancelFailed]: 3,
};

const ANSWERS = {
  freeze: { placed: 'cards_freezeRequested', refused: 'cards_freezeRefused' },
  unfreeze: { placed: 'cards_unfreezeRequested', refused: 'cards_unfreezeRefused' },
} as const;

/** Nobody waits longer to hear that his card isn't frozen. */
const PATIENCE_MS = 3000;

/** After a refusal: whether better codes could help. What can't be asked now decides nothing. */
const isStillAllowed = async ({ id }: UserCard, change: Freezing) => {
  const cards = await withinTime(fetchUserCards(), PATIENCE_MS).catch(() => null);
  const card = cards?.find((one) => one.id === id);
  return !cards || (card !== undefined && canDo(change, card));
};

/** What can be changed about a card: always about the one that was tapped, whatever the list does. */
export function useCardChange(card: UserCard) {
  const reload = useReloadCards();
  const { run } = useBusy();
  const { cardNo, status, merchantOrderNo } = card;
  const actionOf = (change: Change, path: string, body: object) => ({
    key: keyOf(card),
    path: `${CARD_API}/user/${path}`,
    body,
    read: anything,
    find: findCardChange({
      cardNo,
      order: merchantOrderNo,
      change,
      from: status,
      shown: cardName(card),
    }),
  });

  async function changeFreezing(change: Freezing) {
    const operationType = change === 'freeze' ? 1 : 2;
    const action = actionOf(change, 'freezeThaw', { cardNo, operationType, remark: '' });
    const isHere = watchPlace();
    let isOver = false;
    const outcome = await sendAndTell(
      {
        ...action,
        ...(change === 'freeze' && { key: freezingKey(card), mayRepeat: true }),
        proof: proveFor('card'),
      },
      {
        placed: l10nTranslate(ANSWERS[change].placed),
        async isFinal() {
          isOver = !(await isStillAllowed(card, change));
          return isOver;
        },
        async onRefused(refusal) {
          const words = l10nTranslate(ANSWERS[change].refused);
          // Only better codes are worth a reason.
          const canHelp = !isOver && (await isStillAllowed(card, change));
          const message = canHelp ? reasonOf(refusal, words) : words;
          const confirmText = l10nTranslate('sending_iKnow');
          const show = () => confirm({ title: action.find.title(), message, confirmText });
          // Whoever has lost a card must not miss that it can still be used.
          if (message) await tellInTurn(show, { isHere: isHere() });
        },
      },
    );
    // Also where it was found only later: the codes are used up.
    if (outcome?.kind === 'placed') endResendPauses();
    if (outcome) void reload();
  }
  async function giveUp() {
    const rollbackType = status && GIVEN_UP[status];
    if (!rollbackType) return;
    const action = actionOf('giveUp', 'failStatusRollback', { cardNo, rollbackType });
    if (await sendAndTell(action)) void reload();
  }
  async function remove() {
    const isSure = await confirm({
      title: cardName(card),
      message: l10nTranslate('assets_deleteCardAlert'),
      confirmText: l10nTranslate('common_confirm'),
      cancelText: l10nTranslate('common_cancel'),
      buttonLayout: 'horizontal',
    });
    if (!isSure) return;
    if (await sendAndTell(actionOf('delete', 'deleteCard', { merchantOrderNo }))) void reload();
  }
  return {
    isBusy: useIsSending(keyOf(card)),
    isFreezing: useIsSending(freezingKey(card)),
    askToChangeFreezing: async (change: Freezing) => {
      if (await run(() => confirmFreezing(change, card))) await changeFreezing(change);
    },
    changeFreezing,
    giveUp,
    remove,
  };
}
