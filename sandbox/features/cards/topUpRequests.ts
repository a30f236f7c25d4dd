import {
  CARD_DECIMALS,
  CARD_STATE,
  cardCosts,
  checkCardCosts,
  isCardActionAllowed,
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
import { checkVerification } from '../security/verification';
import { type Card, cardsOf, findRequestedCard } from './cards';
import { outcomesOf } from './outcomes';
import { beginTopUp, finishTopUp, releaseTopUp, type TopUp, topUpOrderNumber } from './topUps';

/** Duration of the review, and of the transfer after it. */
const [REVIEW_MS, TRANSFER_MS] = [15_000, 4000];
/** Interval at which an endless review checks whether the scenario has changed. */
const RECHECK_DELAY_MS = 2000;

const REFUSED: ServerText = {
  en: 'The top-up did not pass the review',
  zh: '该笔充值未通过审核',
};
const FAILED: ServerText = {
  en: 'The card issuer could not take the money. Please try again later',
  zh: '发卡机构暂时无法入账，请稍后再试',
};

/** Purposes of the verification codes for all requests about cards. */
export const CARD_CODE_PURPOSES = { email: '70', mobile: '70' };

function checkCosts({ exchange, account, body }: SignedInCall, { type }: Card) {
  const amount = decimalField(body, 'rechargeAmount');
  if (amount.decimalPlaces() > CARD_DECIMALS) throw badParameter('rechargeAmount');
  const costs = cardCosts(amount, type.feeRate);
  // Reject the request if the fee has changed since the user confirmed it.
  if (!tryParseDecimal(body.fee as DecimalInput)?.eq(costs.fee)) throw refusals.cardTermsChanged();
  const balance = exchange.ledger.available({ account, wallet: 'spot', coin: TETHER.name });
  const problem = checkCardCosts(costs, type, balance);
  if (problem === 'exceedsBalance') throw refusals.insufficientBalance();
  if (problem) throw refusals.outsideCardLimits(`${type.min}`, `${type.max}`);
  return costs;
}

/** Handles `POST …/user/cardRecharge`. */
export function topUpCard(call: SignedInCall) {
  const { exchange, account } = call;
  const card = findRequestedCard(call);
  if (!isCardActionAllowed('topUp', card.state)) throw refusals.cardStateForbids();
  const costs = checkCosts(call, card);
  checkVerification(call, CARD_CODE_PURPOSES);
  const topUp = beginTopUp(exchange, account, costs);
  card.topUps.push(topUp);
  exchange.clock.after(REVIEW_MS, () => reviewTopUp(exchange, account, card, topUp));
  return null;
}

function reviewTopUp(exchange: Exchange, account: Account, card: Card, topUp: TopUp) {
  if (topUp.state !== TOP_UP_STATE.underReview) return;
  const { topUps: outcome } = outcomesOf(exchange);
  if (outcome === 'waits') {
    exchange.clock.after(RECHECK_DELAY_MS, () => reviewTopUp(exchange, account, card, topUp));
  } else if (outcome === 'refused') {
    releaseTopUp(exchange, account, topUp, { state: TOP_UP_STATE.refused, reason: REFUSED });
  } else {
    topUp.state = TOP_UP_STATE.inProgress;
    exchange.clock.after(TRANSFER_MS, () => completeTopUp(exchange, account, card, topUp));
  }
}

function completeTopUp(exchange: Exchange, account: Account, card: Card, topUp: TopUp) {
  const isCancelled = card.state === CARD_STATE.cancelled;
  if (isCancelled || outcomesOf(exchange).topUps === 'failed') {
    releaseTopUp(exchange, account, topUp, { state: TOP_UP_STATE.failed, reason: FAILED });
  } else finishTopUp(exchange, account, topUp);
}

/**
 * Handles `POST …/user/cancelRecharge`. The first top-up can't be cancelled, because it is part of
 * the application.
 */
export function cancelTopUp({ exchange, account, body }: SignedInCall) {
  const orderNo = textField(body, 'merchantOrderNo');
  const topUp = cardsOf(exchange, account)
    .all.flatMap(({ topUps: [, ...later] }) => later)
    .find((laterTopUp) => topUpOrderNumber(laterTopUp) === orderNo);
  if (!topUp) throw badParameter('merchantOrderNo');
  if (topUp.state !== TOP_UP_STATE.underReview) throw refusals.topUpIsDecided();
  releaseTopUp(exchange, account, topUp, { state: TOP_UP_STATE.cancelled });
  return null;
}
