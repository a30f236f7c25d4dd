import { CARD_STATE, type CardState, isCardActionAllowed } from '@/lib/cards';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import { TETHER } from '../../markets/coins';
import { checkVerification } from '../security/verification';
import { defineAccountState } from '../state';
import { type Card, cardBalanceOf, cardsOf, findRequestedCard } from './cards';
import { nextSerialNumber } from './holders';
import { outcomesOf } from './outcomes';
import { CARD_CODE_PURPOSES } from './topUpRequests';

const CHANGE_DURATION_MS = 4000;

interface Change {
  readonly pending: CardState;
  readonly done: CardState;
  readonly failed: CardState;
  readonly reason: ServerText;
}

const { active, frozen, cancelled } = CARD_STATE;

const CHANGES = {
  freeze: {
    pending: CARD_STATE.freezing,
    done: frozen,
    failed: CARD_STATE.freezeFailed,
    reason: {
      en: 'A payment is still being collected. Please try again later',
      zh: '有交易正在清算，请稍后再试',
    },
  },
  unfreeze: {
    pending: CARD_STATE.unfreezing,
    done: active,
    failed: CARD_STATE.unfreezeFailed,
    reason: {
      en: 'The card issuer has yet to check this card',
      zh: '发卡机构正在核查该卡片',
    },
  },
  cancel: {
    pending: CARD_STATE.cancelling,
    done: cancelled,
    failed: CARD_STATE.cancelFailed,
    reason: { en: 'A refund is still on its way', zh: '该卡片有退款尚未到账' },
  },
} as const satisfies Readonly<Record<string, Change>>;

export type CardChange = keyof typeof CHANGES;

/** States of cards before their change, restored when the user dismisses a failed change. */
const statesBeforeChange = defineAccountState('card states', () => new Map<Card, CardState>());

/** Starts a change, which succeeds or fails after `CHANGE_DURATION_MS`. */
export function changeCard(exchange: Exchange, account: Account, card: Card, name: CardChange) {
  const { pending } = CHANGES[name];
  const isChanging = Object.values(CHANGES).some(
    (change) => card.state === change.pending || card.state === change.failed,
  );
  if (!isChanging) statesBeforeChange(exchange, account).set(card, card.state);
  card.state = pending;
  card.remark = null;
  exchange.clock.after(CHANGE_DURATION_MS, () => {
    if (card.state !== pending) return;
    endChange(exchange, account, card, name, outcomesOf(exchange).changes === 'done');
  });
}

export function endChange(
  exchange: Exchange,
  account: Account,
  card: Card,
  name: CardChange,
  isDone: boolean,
) {
  const { done, failed, reason } = CHANGES[name];
  card.state = isDone ? done : failed;
  card.remark = isDone ? null : reason;
  if (card.state === cancelled) payOut(exchange, account, card);
}

/** Transfers the remaining balance of a card to the spot account. */
function payOut(exchange: Exchange, account: Account, card: Card) {
  const rest = cardBalanceOf(card);
  if (rest.lte(0)) return;
  const id = nextSerialNumber(exchange);
  card.payments.push({
    id,
    time: exchange.now(),
    type: 'payout',
    merchant: 'Tembix',
    amount: rest,
    currency: card.type.currency,
    dollars: rest,
    fee: ZERO,
    crossBorderFee: ZERO,
    isCredit: false,
    refundedPayment: null,
    state: 'succeed',
    reason: null,
  });
  exchange.ledger.move({
    account,
    wallet: 'spot',
    coin: TETHER.name,
    amount: rest,
    kind: 'card',
    isExcludedFromProfit: true,
    reference: `card ${id}`,
  });
}

const OPERATIONS: Readonly<Record<string, 'freeze' | 'unfreeze'>> = { 1: 'freeze', 2: 'unfreeze' };

/** Handles `POST …/user/freezeThaw`. */
export function freezeOrThaw(call: SignedInCall) {
  const { exchange, account, body } = call;
  const card = findRequestedCard(call);
  const operation = OPERATIONS[String(body.operationType)];
  if (!operation) throw badParameter('operationType');
  if (!isCardActionAllowed(operation, card.state)) throw refusals.cardStateForbids();
  checkVerification(call, CARD_CODE_PURPOSES);
  changeCard(exchange, account, card, operation);
  return null;
}

/** Failed states by the `rollbackType` of the request. */
const FAILED_STATES: Readonly<Record<string, CardState>> = {
  1: CARD_STATE.freezeFailed,
  2: CARD_STATE.unfreezeFailed,
  3: CARD_STATE.cancelFailed,
};

/** Handles `POST …/user/failStatusRollback`: dismisses a failed change. */
export function dismissFailedChange(call: SignedInCall) {
  const { exchange, account, body } = call;
  const card = findRequestedCard(call);
  const failed = FAILED_STATES[String(body.rollbackType)];
  if (!failed) throw badParameter('rollbackType');
  if (card.state !== failed) throw refusals.cardStateForbids();
  const defaultState = failed === CARD_STATE.unfreezeFailed ? frozen : active;
  card.state = statesBeforeChange(exchange, account).get(card) ?? defaultState;
  card.remark = null;
  return null;
}

/** Handles `POST …/user/deleteCard`. */
export function deleteCard({ exchange, account, body }: SignedInCall) {
  const requestedOrderNo = textField(body, 'merchantOrderNo');
  const cards = cardsOf(exchange, account);
  const card = cards.all.find(({ orderNo }) => orderNo === requestedOrderNo);
  if (!card) throw badParameter('merchantOrderNo');
  if (!isCardActionAllowed('delete', card.state)) throw refusals.cardStateForbids();
  cards.all = cards.all.filter((otherCard) => otherCard !== card);
  return null;
}
