import { DAY, HOUR, MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { accountState } from '../state';
import { balanceOf, type Card, cardsOf } from './cards';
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

/** How many payments lie between two that are given back, and between two checks of the card. */
const [REFUND_EVERY, CHECK_EVERY] = [9, 13];

/** One thing that holders do, by its number: they buy, send something back, and save their cards. */
export function payByHabit(exchange: Exchange, card: Card, round: number, time?: number) {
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

const plansOf = accountState('card habits', () => ({
  of: new Map<Card, { round: number; purchase: number; fee: number }>(),
}));

/** What is paid by itself as long as there is something on a card; merchants don't know its state. */
export function followHabits(exchange: Exchange, account: Account) {
  const plans = plansOf(exchange, account).of;
  const now = exchange.now();
  for (const card of cardsOf(exchange, account).all) {
    if (card.number === '') continue;
    const plan = plans.get(card) ?? { round: 0, purchase: now + FIRST_MS, fee: now + MONTH_MS };
    plans.set(card, plan);
    const isUsed = balanceOf(card).gt(0);
    if (now >= plan.purchase) {
      if (isUsed) payByHabit(exchange, card, plan.round);
      plan.round += 1;
      plan.purchase = now + BETWEEN_MS;
    }
    if (now >= plan.fee) {
      if (isUsed) takeMonthlyFee(exchange, card);
      plan.fee = now + MONTH_MS;
    }
  }
}
