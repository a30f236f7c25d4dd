import {
  allowsCard,
  CARD_DECIMALS,
  CARD_STATE,
  cardCosts,
  checkCardCosts,
  TOP_UP_STATE,
} from '@/lib/cards';
import { type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { badParameter, decimalField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { TETHER } from '../../markets/coins';
import { takeProof } from '../security/verification';
import { type Card, cardIn, cardsOf } from './cards';
import { outcomesOf } from './outcomes';
import { beginTopUp, finishTopUp, giveBack, orderOf, type TopUp } from './topUps';

/** So long somebody looks at it, and so long it is on its way then. */
const [REVIEW_MS, WAY_MS] = [15_000, 4000];
/** After that a review without an end is looked at again. */
const PAUSE_MS = 2000;

const REFUSED: ServerText = {
  en: 'The top-up did not pass the review',
  zh: '该笔充值未通过审核',
};
const FAILED: ServerText = {
  en: 'The card issuer could not take the money. Please try again later',
  zh: '发卡机构暂时无法入账，请稍后再试',
};

export const CARD_PROOF = { email: '70', mobile: '70' };

function checkedCosts({ exchange, account, body }: SignedInCall, { type }: Card) {
  const amount = decimalField(body, 'rechargeAmount');
  if (amount.decimalPlaces() > CARD_DECIMALS) throw badParameter('rechargeAmount');
  const costs = cardCosts(amount, type.feeRate);
  // What the user has confirmed must be what it costs now.
  if (!tryParseDecimal(body.fee as DecimalInput)?.eq(costs.fee)) throw refusals.cardTermsChanged();
  const balance = exchange.ledger.available({ account, wallet: 'spot', coin: TETHER.name });
  const problem = checkCardCosts(costs, type, balance);
  if (problem === 'exceedsBalance') throw refusals.insufficientBalance();
  if (problem) throw refusals.outsideCardLimits(`${type.least}`, `${type.most}`);
  return costs;
}

/** `POST …/user/cardRecharge` */
export function topUpCard(call: SignedInCall) {
  const { exchange, account } = call;
  const card = cardIn(call);
  if (!allowsCard('topUp', card.state)) throw refusals.cardStateForbids();
  const costs = checkedCosts(call, card);
  takeProof(call, CARD_PROOF);
  const topUp = beginTopUp(exchange, account, costs);
  card.topUps.push(topUp);
  exchange.clock.after(REVIEW_MS, () => review(exchange, account, card, topUp));
  return null;
}

function review(exchange: Exchange, account: Account, card: Card, topUp: TopUp) {
  if (topUp.state !== TOP_UP_STATE.underReview) return;
  const { topUps: outcome } = outcomesOf(exchange);
  if (outcome === 'waits') {
    exchange.clock.after(PAUSE_MS, () => review(exchange, account, card, topUp));
  } else if (outcome === 'refused') {
    giveBack(exchange, account, topUp, { state: TOP_UP_STATE.refused, reason: REFUSED });
  } else {
    topUp.state = TOP_UP_STATE.underWay;
    exchange.clock.after(WAY_MS, () => arrive(exchange, account, card, topUp));
  }
}

function arrive(exchange: Exchange, account: Account, card: Card, topUp: TopUp) {
  const isOver = card.state === CARD_STATE.cancelled;
  if (isOver || outcomesOf(exchange).topUps === 'failed') {
    giveBack(exchange, account, topUp, { state: TOP_UP_STATE.failed, reason: FAILED });
  } else finishTopUp(exchange, account, topUp);
}

/** `POST …/user/cancelRecharge`: what pays for a new card belongs to its application. */
export function takeBackTopUp({ exchange, account, body }: SignedInCall) {
  const order = textField(body, 'merchantOrderNo');
  const topUp = cardsOf(exchange, account)
    .all.flatMap(({ topUps: [, ...later] }) => later)
    .find((one) => orderOf(one) === order);
  if (!topUp) throw badParameter('merchantOrderNo');
  if (topUp.state !== TOP_UP_STATE.underReview) throw refusals.topUpIsDecided();
  giveBack(exchange, account, topUp, { state: TOP_UP_STATE.takenBack });
  return null;
}
