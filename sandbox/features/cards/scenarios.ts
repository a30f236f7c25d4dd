import { CARD_STATE, type CardState, cardCosts, TOP_UP_STATE } from '@/lib/cards';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { badParameter } from '../../http/readBody';
import { DAY, HOUR } from '../../markets/PricePath';
import { accountIn } from '../../scenarios/accountIn';
import type { Scenario } from '../../scenarios/Scenario';
import { decide, Review } from '../identity/identityOf';
import { type Card, cardsOf } from './cards';
import { type CardType, cardTypesOf } from './cardTypes';
import { type CardChange, changeCard, endChange } from './changes';
import { cardApplications, cardPrice } from './course';
import { payByHabit, takeMonthlyFee } from './habits';
import { type Holder, holderOf, holdersOf, nextNumber } from './holders';
import { inventNumber } from './openings';
import { outcomesOf } from './outcomes';
import { beginTopUp, finishTopUp, giveBack, type TopUp } from './topUps';
import { visitsOf } from './visits';

const AMOUNT = new Decimal(100);

const PERSON = {
  firstName: 'Erika',
  lastName: 'Mustermann',
  birthday: '1990-05-20',
  areaCode: '+49',
  mobile: '1701234567',
  email: 'erika@tembix.test',
  country: 'DE',
  town: 'DE1',
  address: 'Hauptstr 1',
  postCode: '10115',
};

const PAPERS = {
  gender: 'F',
  occupation: 'SOFT',
  accountPurpose: 'Living Expense',
  annualSalary: 30_000,
  expectedMonthlyVolume: 1000,
  ipAddress: '203.0.113.7',
  nationality: 'DE',
  idType: 'PASSPORT',
  idNumber: 'C01X00T47',
  idIssueDate: '2020-01-01',
  idExpiryDate: '2030-01-01',
  ssn: '',
};

function holderFor(exchange: Exchange, account: Account, type: CardType): Holder {
  const known = holderOf(exchange, account, type);
  if (known) return known;
  const id = nextNumber(exchange);
  const holder: Holder = {
    id,
    type,
    state: 'pass_audit',
    since: exchange.now(),
    fields: { ...PERSON, ...(type.isPersonal && PAPERS) },
    photos: {},
    orderNo: `H${id}`,
    creationNo: `N${id}`,
  };
  holdersOf(exchange, account).push(holder);
  return holder;
}

const REFUSED: ServerText = {
  en: 'The issuer could not confirm the card holder’s details',
  zh: '发卡机构未能核实持卡人信息',
};

/** Pays onto a card, at whatever time that was. */
function payInto(
  exchange: Exchange,
  account: Account,
  type: CardType,
  { price, time }: { price?: Decimal; time: number },
): TopUp {
  const topUp = beginTopUp(exchange, account, cardCosts(AMOUNT, type.feeRate, price));
  return { ...topUp, time };
}

const { applied, beingMade, failed } = CARD_STATE;

/** By which change a card has come into a state, and whether that has gone well. */
const CHANGED: Readonly<Partial<Record<CardState, readonly [CardChange, isDone: boolean]>>> = {
  [CARD_STATE.frozen]: ['freeze', true],
  [CARD_STATE.freezeFailed]: ['freeze', false],
  [CARD_STATE.unfreezeFailed]: ['unfreeze', false],
  [CARD_STATE.cancelled]: ['cancel', true],
  [CARD_STATE.cancelFailed]: ['cancel', false],
};

function addCard(
  exchange: Exchange,
  account: Account,
  type: CardType,
  { state, time = exchange.now() }: { state: CardState; time?: number },
): Card {
  const id = nextNumber(exchange);
  const opening = payInto(exchange, account, type, { price: type.price, time });
  const isMade = state !== applied && state !== beingMade && state !== failed;
  if (isMade) finishTopUp(exchange, account, opening, time);
  if (state === failed) {
    giveBack(exchange, account, opening, { state: TOP_UP_STATE.refused, reason: REFUSED });
  }
  const card: Card = {
    id,
    cardNo: `C${id}`,
    orderNo: `K${id}`,
    time,
    type,
    holder: holderFor(exchange, account, type),
    state,
    remark: state === failed ? REFUSED : null,
    number: isMade ? inventNumber(type.bin) : '',
    topUps: [opening],
    payments: [],
  };
  const change = CHANGED[state];
  if (change) endChange(exchange, account, card, ...change);
  const cards = cardsOf(exchange, account);
  cards.all = [card, ...cards.all];
  return card;
}

/** Whoever has a card has proven who they are, and has been shown around. */
function beHolder(exchange: Exchange, account: Account) {
  decide(exchange, account, Review.passed);
  visitsOf(exchange, account).hasVisited = true;
}

const isStateName = (name: unknown): name is keyof typeof CARD_STATE =>
  typeof name === 'string' && Object.hasOwn(CARD_STATE, name);

const someCards: Scenario = {
  name: 'payment cards',
  about:
    'An account has a card in each state, or in these: { "states": ["active", "frozen"], "email": "demo@tembix.test" }. Each has begun with 100 USDT.',
  begin(exchange, options) {
    const { states = Object.keys(CARD_STATE) } = options;
    if (!Array.isArray(states) || !states.every(isStateName)) throw badParameter('states');
    const account = accountIn(exchange, options);
    beHolder(exchange, account);
    // What is applied for would go on by itself.
    if (states.some((name) => ['applied', 'beingMade'].includes(name))) {
      cardApplications.begin(exchange, { end: 'endless' });
    }
    const types = cardTypesOf(exchange);
    for (const [index, name] of states.toReversed().entries()) {
      const type = types[index % types.length] as CardType;
      addCard(exchange, account, type, { state: CARD_STATE[name] });
    }
  },
};

/** Three pages of twenty, of payments and of top-ups. */
const ROUNDS = 44;
const FEE_EVERY = 4;

const yearOfRecords: Scenario = {
  name: 'a year with a payment card',
  about:
    'An account has a card with three pages of payments and three of top-ups: { "email": "demo@tembix.test" }.',
  begin(exchange, options) {
    const account = accountIn(exchange, options);
    beHolder(exchange, account);
    const [type] = cardTypesOf(exchange);
    if (!type) return;
    const start = exchange.now() - 360 * DAY;
    const card = addCard(exchange, account, type, { state: CARD_STATE.active, time: start });
    for (let round = 0; round < ROUNDS; round++) {
      const time = start + (round + 1) * 8 * DAY;
      const topUp = payInto(exchange, account, type, { time });
      finishTopUp(exchange, account, topUp, time);
      card.topUps.push(topUp);
      payByHabit(exchange, card, round, time + HOUR);
      if (round % FEE_EVERY === 0) takeMonthlyFee(exchange, card, time + 2 * HOUR);
    }
  },
};

const OUTCOMES = {
  topUps: ['done', 'waits', 'refused', 'failed'],
  changes: ['done', 'failed'],
} as const;

export const cardScenarios: readonly Scenario[] = [
  cardApplications,
  cardPrice,
  someCards,
  yearOfRecords,
  {
    name: 'card outcomes',
    about:
      'What becomes of top-ups, and of cards that are to be frozen, unfrozen or cancelled: { "topUps": "waits" }, or "refused", "failed", "done"; { "changes": "failed" }, or "done".',
    begin(exchange, { topUps = 'done', changes = 'done' }) {
      const [topUpOutcome, changeOutcome] = [
        OUTCOMES.topUps.find((one) => one === topUps),
        OUTCOMES.changes.find((one) => one === changes),
      ];
      if (!topUpOutcome) throw badParameter('topUps');
      if (!changeOutcome) throw badParameter('changes');
      Object.assign(outcomesOf(exchange), { topUps: topUpOutcome, changes: changeOutcome });
    },
  },
  {
    name: 'card cancelled',
    about:
      'The latest card of an account is being cancelled, and pays out what is left: { "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      const account = accountIn(exchange, options);
      const card = cardsOf(exchange, account).all.find(({ number }) => number !== '');
      if (!card) throw badParameter('email');
      changeCard(exchange, account, card, 'cancel');
    },
  },
];
