import { allowsCard, CARD_STATE, type CardState } from '@/lib/cards';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { ZERO } from '../../ledger/sumOf';
import { TETHER } from '../../markets/coins';
import { takeProof } from '../security/verification';
import { accountState } from '../state';
import { balanceOf, type Card, cardIn, cardsOf } from './cards';
import { nextNumber } from './holders';
import { outcomesOf } from './outcomes';
import { CARD_PROOF } from './toppingUp';

const DURATION_MS = 4000;

interface Change {
  readonly meanwhile: CardState;
  readonly done: CardState;
  readonly failed: CardState;
  readonly reason: ServerText;
}

const { active, frozen, cancelled } = CARD_STATE;

const CHANGES = {
  freeze: {
    meanwhile: CARD_STATE.freezing,
    done: frozen,
    failed: CARD_STATE.freezeFailed,
    reason: {
      en: 'A payment is still being collected. Please try again later',
      zh: '有交易正在清算，请稍后再试',
    },
  },
  unfreeze: {
    meanwhile: CARD_STATE.unfreezing,
    done: active,
    failed: CARD_STATE.unfreezeFailed,
    reason: {
      en: 'The card issuer has yet to check this card',
      zh: '发卡机构正在核查该卡片',
    },
  },
  cancel: {
    meanwhile: CARD_STATE.cancelling,
    done: cancelled,
    failed: CARD_STATE.cancelFailed,
    reason: { en: 'A refund is still on its way', zh: '该卡片有退款尚未到账' },
  },
} as const satisfies Readonly<Record<string, Change>>;

export type CardChange = keyof typeof CHANGES;

/** To what a card returns that couldn't be cancelled. */
const statesBefore = accountState('cards before their end', () => new Map<Card, CardState>());

/** Goes on by itself, to its end or to a reason why it failed. */
export function changeCard(exchange: Exchange, account: Account, card: Card, name: CardChange) {
  const { meanwhile } = CHANGES[name];
  if (name === 'cancel') statesBefore(exchange, account).set(card, card.state);
  card.state = meanwhile;
  card.remark = null;
  exchange.clock.after(DURATION_MS, () => {
    if (card.state !== meanwhile) return;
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

/** What is left on a card returns to the spot account. */
function payOut(exchange: Exchange, account: Account, card: Card) {
  const rest = balanceOf(card);
  if (rest.lte(0)) return;
  const id = nextNumber(exchange);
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
    origin: null,
    state: 'succeed',
    reason: null,
  });
  exchange.ledger.move({
    account,
    wallet: 'spot',
    coin: TETHER.name,
    amount: rest,
    kind: 'card',
    isPayment: true,
    reference: `card ${id}`,
  });
}

const OPERATIONS: Readonly<Record<string, 'freeze' | 'unfreeze'>> = { 1: 'freeze', 2: 'unfreeze' };

/** `POST …/user/freezeThaw` */
export function freezeOrThaw(call: SignedInCall) {
  const { exchange, account, body } = call;
  const card = cardIn(call);
  const operation = OPERATIONS[String(body.operationType)];
  if (!operation) throw badParameter('operationType');
  if (!allowsCard(operation, card.state)) throw refusals.cardStateForbids();
  takeProof(call, CARD_PROOF);
  changeCard(exchange, account, card, operation);
  return null;
}

/** By the numbers of what has failed. */
const GIVEN_UP: Readonly<Record<string, CardState>> = {
  1: CARD_STATE.freezeFailed,
  2: CARD_STATE.unfreezeFailed,
  3: CARD_STATE.cancelFailed,
};

/** `POST …/user/failStatusRollback` */
export function giveUpChange(call: SignedInCall) {
  const { exchange, account, body } = call;
  const card = cardIn(call);
  const failed = GIVEN_UP[String(body.rollbackType)];
  if (!failed) throw badParameter('rollbackType');
  if (card.state !== failed) throw refusals.cardStateForbids();
  const before = statesBefore(exchange, account).get(card) ?? active;
  card.state =
    failed === CARD_STATE.cancelFailed
      ? before
      : failed === CARD_STATE.unfreezeFailed
        ? frozen
        : active;
  card.remark = null;
  return null;
}

/** `POST …/user/deleteCard` */
export function deleteCard({ exchange, account, body }: SignedInCall) {
  const order = textField(body, 'merchantOrderNo');
  const cards = cardsOf(exchange, account);
  const card = cards.all.find(({ orderNo }) => orderNo === order);
  if (!card) throw badParameter('merchantOrderNo');
  if (!allowsCard('delete', card.state)) throw refusals.cardStateForbids();
  cards.all = cards.all.filter((one) => one !== card);
  return null;
}
