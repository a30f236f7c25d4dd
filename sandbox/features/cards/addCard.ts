import { CARD_STATE, type CardState, cardCosts, HOLDER_STATUS, TOP_UP_STATE } from '@/lib/cards';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { type CardChange, endChange } from './cardChanges';
import { APPLICATION_REFUSED_TEXT, createCardNumber } from './cardIssuance';
import { type Card, cardsOf } from './cards';
import type { CardType } from './cardTypes';
import { type Holder, holderOf, holdersOf, nextSerialNumber } from './holders';
import { beginTopUp, finishTopUp, releaseTopUp, type TopUp } from './topUps';

const TOP_UP_AMOUNT = new Decimal(100);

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

const IDENTITY = {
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

function findOrCreateHolder(exchange: Exchange, account: Account, type: CardType): Holder {
  const existingHolder = holderOf(exchange, account, type);
  if (existingHolder) return existingHolder;
  const id = nextSerialNumber(exchange);
  const holder: Holder = {
    id,
    type,
    state: HOLDER_STATUS.approved,
    reviewStartedAt: exchange.now(),
    fields: { ...PERSON, ...(type.isPersonal && IDENTITY) },
    photos: {},
    orderNo: `H${id}`,
    creationNo: `N${id}`,
  };
  holdersOf(exchange, account).push(holder);
  return holder;
}

/** Starts a top-up that is dated to the given time. */
export function beginPastTopUp(
  exchange: Exchange,
  account: Account,
  type: CardType,
  { price, time }: { price?: Decimal; time: number },
): TopUp {
  const topUp = beginTopUp(exchange, account, cardCosts(TOP_UP_AMOUNT, type.feeRate, price));
  return { ...topUp, time };
}

const { applied, beingMade, failed } = CARD_STATE;

/** Change that leads to each state, and whether it succeeded. */
const CHANGE_TO: Readonly<Partial<Record<CardState, readonly [CardChange, isDone: boolean]>>> = {
  [CARD_STATE.frozen]: ['freeze', true],
  [CARD_STATE.freezeFailed]: ['freeze', false],
  [CARD_STATE.unfreezeFailed]: ['unfreeze', false],
  [CARD_STATE.cancelled]: ['cancel', true],
  [CARD_STATE.cancelFailed]: ['cancel', false],
};

/** Adds a card in the given state, as if the user had applied for it at `time`. */
export function addCard(
  exchange: Exchange,
  account: Account,
  type: CardType,
  { state, time = exchange.now() }: { state: CardState; time?: number },
): Card {
  const id = nextSerialNumber(exchange);
  const firstTopUp = beginPastTopUp(exchange, account, type, { price: type.price, time });
  const isIssued = state !== applied && state !== beingMade && state !== failed;
  if (isIssued) finishTopUp(exchange, account, firstTopUp, time);
  if (state === failed) {
    releaseTopUp(exchange, account, firstTopUp, {
      state: TOP_UP_STATE.refused,
      reason: APPLICATION_REFUSED_TEXT,
    });
  }
  const card: Card = {
    id,
    cardNo: `C${id}`,
    orderNo: `K${id}`,
    time,
    type,
    holder: findOrCreateHolder(exchange, account, type),
    state,
    remark: state === failed ? APPLICATION_REFUSED_TEXT : null,
    number: isIssued ? createCardNumber(type.bin) : '',
    topUps: [firstTopUp],
    payments: [],
  };
  const change = CHANGE_TO[state];
  if (change) endChange(exchange, account, card, ...change);
  const cards = cardsOf(exchange, account);
  cards.all = [card, ...cards.all];
  return card;
}
