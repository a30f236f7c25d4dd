import { CARD_STATE } from '@/lib/cards';
import { DAY, HOUR } from '@/lib/dates';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, decimalField } from '../../http/readBody';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import { IdentityReview, setIdentityReview } from '../identity/identityOf';
import { addCard, beginPastTopUp } from './addCard';
import { addTypicalPayment, chargeMonthlyFee } from './automaticPayments';
import { changeCard } from './cardChanges';
import { type Card, cardsOf } from './cards';
import { type CardType, cardTypesOf } from './cardTypes';
import { cardApplicationsScenario, cardOutcomesScenario } from './outcomes';
import { finishTopUp } from './topUps';
import { visitsOf } from './visits';

/** Marks the identity as verified and the introduction as seen, as for every user with a card. */
function markAsCardHolder(exchange: Exchange, account: Account) {
  setIdentityReview(exchange, account, IdentityReview.passed);
  visitsOf(exchange, account).hasVisited = true;
}

const isStateName = (name: unknown): name is keyof typeof CARD_STATE =>
  typeof name === 'string' && Object.hasOwn(CARD_STATE, name);

const paymentCards: Scenario = {
  name: 'payment cards',
  about:
    'Adds a card in each state, or only in these states, to an account: { "states": ["active", "frozen"], "email": "demo@tembix.test" }. Each card starts with 100 USDT.',
  begin(exchange, options) {
    const { states = Object.keys(CARD_STATE) } = options;
    if (!Array.isArray(states) || !states.every(isStateName)) throw badParameter('states');
    const account = accountFromOptions(exchange, options);
    markAsCardHolder(exchange, account);
    // Keeps applications pending, which would otherwise be completed automatically.
    if (states.some((name) => ['applied', 'beingMade'].includes(name))) {
      cardApplicationsScenario.begin(exchange, { end: 'endless' });
    }
    const types = cardTypesOf(exchange);
    for (const [index, name] of states.toReversed().entries()) {
      const type = types[index % types.length] as CardType;
      addCard(exchange, account, type, { state: CARD_STATE[name] });
    }
  },
};

/** Number of top-ups. Enough for three pages of 20 top-ups, and three pages of 20 payments. */
const ROUNDS = 44;
const ROUNDS_PER_MONTHLY_FEE = 4;

const yearOfRecords: Scenario = {
  name: 'a year with a payment card',
  about:
    'Adds a card with three pages of payments and three pages of top-ups to an account: { "email": "demo@tembix.test" }.',
  begin(exchange, options) {
    const account = accountFromOptions(exchange, options);
    markAsCardHolder(exchange, account);
    const [type] = cardTypesOf(exchange);
    if (!type) return;
    const start = exchange.now() - 360 * DAY;
    const card = addCard(exchange, account, type, { state: CARD_STATE.active, time: start });
    for (let round = 0; round < ROUNDS; round++) {
      const time = start + (round + 1) * 8 * DAY;
      const topUp = beginPastTopUp(exchange, account, type, { time });
      finishTopUp(exchange, account, topUp, time);
      card.topUps.push(topUp);
      addTypicalPayment(exchange, card, round, time + HOUR);
      if (round % ROUNDS_PER_MONTHLY_FEE === 0) chargeMonthlyFee(exchange, card, time + 2 * HOUR);
    }
  },
};

const cardPrice: Scenario = {
  name: 'card price',
  about: 'Sets the price of a new card: { "price": "12" }.',
  begin(exchange, options) {
    const price = decimalField({ price: '12', ...options }, 'price');
    for (const type of cardTypesOf(exchange)) type.price = price;
  },
};

export const cardScenarios: readonly Scenario[] = [
  cardApplicationsScenario,
  cardPrice,
  paymentCards,
  yearOfRecords,
  cardOutcomesScenario,
  {
    name: 'card cancelled',
    about:
      'Cancels the latest card of an account, and pays out its balance: { "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      const account = accountFromOptions(exchange, options);
      const isIssued = ({ number }: Card) => number !== '';
      const cards = () => cardsOf(exchange, account).all;
      if (!cards().some(isIssued)) paymentCards.begin(exchange, { ...options, states: ['active'] });
      const card = cards().find(isIssued);
      if (card) changeCard(exchange, account, card, 'cancel');
    },
  },
];
