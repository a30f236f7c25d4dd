import { randomInt } from 'node:crypto';
import {
  CARD_DECIMALS,
  CARD_STATE,
  type CardCosts,
  canApplyForCard,
  cardCosts,
  checkCardCosts,
  HOLDER_STATUS,
  isInReview,
  TOP_UP_STATE,
} from '@/lib/cards';
import { type DecimalInput, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { inLanguage, type ServerText } from '../../http/inLanguage';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { TETHER } from '../../markets/coins';
import { hasPassedIdentity } from '../identity/identityOf';
import { checkVerification } from '../security/verification';
import { type Card, cardsOf } from './cards';
import { type CardType, findTypeByNumber, MAX_CARDS } from './cardTypes';
import {
  createHolderFromShortForm,
  type Holder,
  holderOf,
  holdersOf,
  nextSerialNumber,
} from './holders';
import { outcomesOf } from './outcomes';
import { CARD_CODE_PURPOSES } from './topUpRequests';
import { beginTopUp, finishTopUp, releaseTopUp } from './topUps';

/** Time from the approval of an application until the card is issued. */
const ISSUING_MS = 4000;

export const APPLICATION_REFUSED_TEXT: ServerText = {
  en: 'The issuer could not confirm the card holder’s details',
  zh: '发卡机构未能核实持卡人信息',
};

const amountField = (body: Record<string, unknown>, name: string) => {
  const amount = tryParseDecimal(body[name] as DecimalInput);
  if (!amount || amount.lt(0)) throw badParameter(name);
  return amount;
};

/**
 * Returns the current costs. Throws if the user has confirmed different ones, or if they exceed the
 * limits or the balance.
 */
function checkCosts({ exchange, account, body }: SignedInCall, type: CardType): CardCosts {
  if (body.symbol !== TETHER.name) throw badParameter('symbol');
  const amount = amountField(body, 'rechargeAmount');
  if (amount.decimalPlaces() > CARD_DECIMALS) throw badParameter('rechargeAmount');
  const costs = cardCosts(amount, type.feeRate, type.price);
  const isAsConfirmed =
    toDecimalOrZero(body.cardPrice as DecimalInput).eq(costs.price) &&
    amountField(body, 'fee').eq(costs.fee) &&
    amountField(body, 'openCardTotalAmount').eq(costs.total);
  if (!isAsConfirmed) throw refusals.cardTermsChanged();
  const balance = exchange.ledger.available({ account, wallet: 'spot', coin: TETHER.name });
  const problem = checkCardCosts(costs, { min: type.firstTopUpMin, max: type.max }, balance);
  if (problem === 'exceedsBalance') throw refusals.insufficientBalance();
  if (problem) throw refusals.outsideCardLimits(`${type.firstTopUpMin}`, `${type.max}`);
  return costs;
}

/** Checks identity, number of cards and costs before anything is created. */
function checkApplication(call: SignedInCall) {
  const { exchange, account, body } = call;
  const type = findTypeByNumber(exchange, body.cardTypeId);
  if (!type) throw badParameter('cardTypeId');
  if (!hasPassedIdentity(exchange, account)) throw refusals.cardsNeedIdentity();
  const cards = cardsOf(exchange, account).all;
  const countedCards = cards.map(({ state }) => ({ status: state, maxOpenCardCount: MAX_CARDS }));
  if (!canApplyForCard(countedCards)) throw refusals.tooManyCards();
  return { type, costs: checkCosts(call, type) };
}

/** Creates the card. The issuer of a business card creates its holder along with the first card. */
function createCard(call: SignedInCall, holder: Holder, costs: CardCosts) {
  const { exchange, account } = call;
  const topUp = beginTopUp(exchange, account, costs);
  const id = nextSerialNumber(exchange);
  const card: Card = {
    id,
    cardNo: `C${id}`,
    orderNo: `K${id}`,
    time: exchange.now(),
    type: holder.type,
    holder,
    state: CARD_STATE.applied,
    remark: null,
    number: '',
    topUps: [topUp],
    payments: [],
  };
  const cards = cardsOf(exchange, account);
  cards.all = [card, ...cards.all];
  const createHolder = !holder.type.isPersonal && holder.creationNo === '';
  if (createHolder) {
    holder.creationNo = `N${nextSerialNumber(exchange)}`;
    holder.state = HOLDER_STATUS.underReview;
  }
  return { createHolder, createHolderOrderNo: holder.creationNo, holderId: holder.id };
}

/** Handles `POST …/openCardRecharge`: applies for a card for an approved holder. */
export function applyWithExistingHolder(call: SignedInCall) {
  const { exchange, account, body } = call;
  const { type, costs } = checkApplication(call);
  const holder = holderOf(exchange, account, type);
  if (!holder || String(holder.id) !== String(body.holderId)) throw badParameter('holderId');
  if (holder.state !== HOLDER_STATUS.approved) throw refusals.holderNotApproved();
  checkVerification(call, CARD_CODE_PURPOSES);
  return createCard(call, holder, costs);
}

/**
 * Handles `POST …/openCard`: applies for a business card, and creates its holder without documents.
 */
export function applyWithNewHolder(call: SignedInCall) {
  const { type, costs } = checkApplication(call);
  if (type.isPersonal) throw badParameter('cardTypeId');
  const existingHolder = holderOf(call.exchange, call.account, type);
  if (existingHolder && isInReview(existingHolder.state)) throw refusals.holderNotApproved();
  checkVerification(call, CARD_CODE_PURPOSES);
  return createCard(call, createHolderFromShortForm(call, type), costs);
}

/** Handles `POST …/createHolderResult`. */
export function holderCreationResult(call: SignedInCall) {
  const { exchange, account, body } = call;
  const orderNo = textField(body, 'merchantOrderNo');
  const holder = holdersOf(exchange, account).find(({ creationNo }) => creationNo === orderNo);
  if (!holder) throw badParameter('merchantOrderNo');
  const card = cardsOf(exchange, account).all.find((ownCard) => ownCard.holder === holder);
  return {
    ifPolling: isInReview(holder.state) && !outcomesOf(exchange).applications.isSlow,
    holderStatus: holder.state,
    holderRejectReason:
      holder.state === HOLDER_STATUS.rejected
        ? inLanguage(call, card?.remark ?? APPLICATION_REFUSED_TEXT)
        : '',
    ifOpenCard: card?.state === CARD_STATE.active,
  };
}

const digits = (count: number) => Array.from({ length: count }, () => randomInt(10)).join('');

/** Returns a card number with a wrong check digit, so that it can't be a real card. */
export function createCardNumber(bin: string): string {
  const start = bin + digits(15 - bin.length);
  const sum = [...start].reduce((total, digit, index) => {
    const value = Number(digit) * (index % 2 === 0 ? 2 : 1);
    return total + (value > 9 ? value - 9 : value);
  }, 0);
  return start + ((11 - (sum % 10)) % 10);
}

function advanceApplication(exchange: Exchange, account: Account, card: Card) {
  const [firstTopUp] = card.topUps;
  const review = outcomesOf(exchange).applications.card;
  if (!firstTopUp || !review) return;
  const [seconds, decision] = review;
  const age = exchange.now() - card.time;
  const { holder } = card;
  if (card.state === CARD_STATE.applied && age >= seconds * 1000) {
    const isRefused = decision === 'refused';
    if (holder.state === HOLDER_STATUS.underReview) {
      holder.state = isRefused ? HOLDER_STATUS.rejected : HOLDER_STATUS.approved;
    }
    if (isRefused) {
      card.remark = APPLICATION_REFUSED_TEXT;
      card.state = CARD_STATE.failed;
      releaseTopUp(exchange, account, firstTopUp, {
        state: TOP_UP_STATE.refused,
        reason: APPLICATION_REFUSED_TEXT,
      });
      return;
    }
    card.state = CARD_STATE.beingMade;
    firstTopUp.state = TOP_UP_STATE.inProgress;
  }
  if (card.state === CARD_STATE.beingMade && age >= seconds * 1000 + ISSUING_MS) {
    finishTopUp(exchange, account, firstTopUp);
    card.number = createCardNumber(card.type.bin);
    card.state = CARD_STATE.active;
  }
}

/** Advances the user's card applications. */
export function advanceApplications(exchange: Exchange, account: Account) {
  for (const card of cardsOf(exchange, account).all) advanceApplication(exchange, account, card);
}
