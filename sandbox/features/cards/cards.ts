import { CARD_STATE, type CardState, cardBalance } from '@/lib/cards';
import type { Decimal } from '@/lib/decimal';
import { inLanguage, type ServerText } from '../../http/inLanguage';
import { badParameter } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import type { SignedInCall } from '../../http/route';
import { defineAccountState } from '../state';
import { type CardType, cardTermsOf, MAX_CARDS } from './cardTypes';
import type { Holder } from './holders';
import { chargesOf, type Payment } from './payments';
import { type TopUp, totalTopUps } from './topUps';

export interface Card {
  readonly id: number;
  /** ID of the card in requests. */
  readonly cardNo: string;
  /** Order number, which requests to delete the card use instead of `cardNo`. */
  readonly orderNo: string;
  readonly time: number;
  readonly type: CardType;
  readonly holder: Holder;
  state: CardState;
  /** Why the application or the latest change of the card has failed. */
  remark: ServerText | null;
  /** Full card number, revealed only after verification. Empty until the card is issued. */
  number: string;
  /** Oldest first. The first one also pays for the card. */
  readonly topUps: TopUp[];
  /** Oldest first. */
  readonly payments: Payment[];
}

/** Latest first. */
export const cardsOf = defineAccountState('cards', () => ({ all: [] as readonly Card[] }));

export const cardBalanceOf = ({ topUps, payments }: Card): Decimal =>
  cardBalance(totalTopUps(topUps), chargesOf(payments));

/** Returns the user's card that the request names. Throws if the user has no such card. */
export function findRequestedCard({ exchange, account, body }: SignedInCall): Card {
  const card = cardsOf(exchange, account).all.find(({ cardNo }) => cardNo === body.cardNo);
  if (!card) throw badParameter('cardNo');
  return card;
}

/** Returns the card number as it is shown without verification. */
const maskNumber = (number: string) =>
  number && `${number.slice(0, 4)}${'*'.repeat(number.length - 8)}${number.slice(-4)}`;

const STATE_NAMES: Readonly<Record<CardState, ServerText>> = {
  [CARD_STATE.applied]: { en: 'Application pending', zh: '申请中' },
  [CARD_STATE.beingMade]: { en: 'Being issued', zh: '申请中' },
  [CARD_STATE.active]: { en: 'Active', zh: '使用中' },
  [CARD_STATE.failed]: { en: 'Application failed', zh: '申请失败' },
  [CARD_STATE.frozen]: { en: 'Frozen', zh: '已冻结' },
  [CARD_STATE.cancelling]: { en: 'Canceling', zh: '销卡中' },
  [CARD_STATE.cancelled]: { en: 'Canceled', zh: '销卡成功', as: 'Canceled card' },
  [CARD_STATE.freezing]: { en: 'Freezing', zh: '冻结中' },
  [CARD_STATE.unfreezing]: { en: 'Unfreezing', zh: '解冻中' },
  [CARD_STATE.cancelFailed]: { en: 'Cancellation failed', zh: '销卡失败' },
  [CARD_STATE.freezeFailed]: { en: 'Freeze failed', zh: '冻结失败' },
  [CARD_STATE.unfreezeFailed]: { en: 'Unfreeze failed', zh: '解冻失败' },
};

function cardResponse(call: SignedInCall, card: Card) {
  const { type, number, remark } = card;
  const {
    feeRate,
    firstRechargePrice,
    openCardAmount,
    rechargeMinAmount,
    rechargeMaxAmount,
    ...terms
  } = cardTermsOf(type);
  return {
    id: card.id,
    // The issuer assigns the ID when it approves the application.
    cardNo: card.state === CARD_STATE.applied ? '' : card.cardNo,
    cardNumber: maskNumber(number),
    cardNumberLast: number.slice(-4),
    balance: cardBalanceOf(card).toString(),
    coinSymbol: type.currency,
    status: card.state,
    statusStr: inLanguage(call, STATE_NAMES[card.state]),
    ...terms,
    feeRate: Number(feeRate),
    firstRechargePrice: Number(firstRechargePrice),
    openCardAmount: Number(openCardAmount),
    rechargeMinAmount: Number(rechargeMinAmount),
    rechargeMaxAmount: Number(rechargeMaxAmount),
    maxOpenCardCount: MAX_CARDS,
    cardConfigId: type.id,
    remark: remark ? inLanguage(call, remark) : '',
    merchantOrderNo: card.orderNo,
  };
}

/** Handles `POST …/user/cardList`. */
export function cardList(call: SignedInCall) {
  const { all } = cardsOf(call.exchange, call.account);
  const page = readPage(call.body, { numberField: 'pageNum' });
  const records = page.of(all).map((card) => cardResponse(call, card));
  return { current: page.number, total: all.length, records };
}
