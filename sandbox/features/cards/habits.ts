import { DAY, HOUR, MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { defineAccountState } from '../state';
import { type Card, cardBalanceOf, cardsOf } from './cards';
import { charge, giveBackPayment } from './charge';

const PURCHASES = [
  ['Netflix', '15.49', 'USD'],
  ['Amazon', '23.9', 'EUR'],
  ['Uber', '12.4', 'GBP'],
  ['JR East', '1420', 'JPY'],
  ['Spotify', '10.99', 'EUR'],
  ['Steam', '29.99', 'USD'],
  ['Booking', '38.5', 'EUR'],
] as const;

const CHECK = { merchant: 'Apple Pay', amount: new Decimal(1), currency: 'USD' };
const MONTHLY_FEE = { merchant: 'Tembix Card', amount: new Decimal(1), currency: 'USD' };

/** Number of payments from one refund to the next, and from one card verification to the next. */
const [REFUND_EVERY, CHECK_EVERY] = [9, 13];

/**
 * Adds a typical transaction: a purchase, a refund or a card verification, depending on `round`.
 */
export function addTypicalPayment(exchange: Exchange, card: Card, round: number, time?: number) {
  const last = card.payments.at(-1);
  const at = time === undefined ? {} : { time };
  if (round % REFUND_EVERY === REFUND_EVERY - 1 && last?.type === 'auth') {
    return giveBackPayment(exchange, card, last, at);
  }
  if (round % CHECK_EVERY === CHECK_EVERY - 1) {
    const check = charge(exchange, card, { ...CHECK, ...at, type: 'verification' });
    return giveBackPayment(exchange, card, check, { ...at, type: 'Void' });
  }
  const [merchant, amount, currency] = PURCHASES[round % PURCHASES.length] ?? PURCHASES[0];
  charge(exchange, card, { merchant, amount: new Decimal(amount), currency, ...at });
}

export const takeMonthlyFee = (exchange: Exchange, card: Card, time?: number) =>
  charge(exchange, card, {
    ...MONTHLY_FEE,
    type: 'maintain_fee',
    ...(time !== undefined && { time }),
  });

const FIRST_MS = 20 * MINUTE;
const BETWEEN_MS = 7 * HOUR;
const MONTH_MS = 30 * DAY;

const plansOf = defineAccountState('card habits', () => ({
  of: new Map<Card, { round: number; purchase: number; fee: number }>(),
}));

/**
 * Charges purchases and the monthly fee automatically while a card has a balance. If the card is
 * frozen, they are declined.
 */
export function makeAutomaticPayments(exchange: Exchange, account: Account) {
  const plans = plansOf(exchange, account).of;
  const now = exchange.now();
  for (const card of cardsOf(exchange, account).all) {
    if (card.number === '') continue;
    const plan = plans.get(card) ?? { round: 0, purchase: now + FIRST_MS, fee: now + MONTH_MS };
    plans.set(card, plan);
    const isUsed = cardBalanceOf(card).gt(0);
    if (now >= plan.purchase) {
      if (isUsed) addTypicalPayment(exchange, card, plan.round);
      plan.round += 1;
      plan.purchase = now + BETWEEN_MS;
    }
    if (now >= plan.fee) {
      if (isUsed) takeMonthlyFee(exchange, card);
      plan.fee = now + MONTH_MS;
    }
  }
}
