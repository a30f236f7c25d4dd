import { DAY, HOUR, MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { defineAccountState } from '../state';
import { type Card, cardBalanceOf, cardsOf } from './cards';
import { charge, refundPayment } from './charge';

const PURCHASES = [
  ['Netflix', '15.49', 'USD'],
  ['Amazon', '23.9', 'EUR'],
  ['Uber', '12.4', 'GBP'],
  ['JR East', '1420', 'JPY'],
  ['Spotify', '10.99', 'EUR'],
  ['Steam', '29.99', 'USD'],
  ['Booking', '38.5', 'EUR'],
] as const;

const CARD_VERIFICATION = { merchant: 'Apple Pay', amount: new Decimal(1), currency: 'USD' };
const MONTHLY_FEE = { merchant: 'Tembix Card', amount: new Decimal(1), currency: 'USD' };

/** Every 9th transaction is a refund, and every 13th one a card verification. */
const [REFUND_EVERY, VERIFICATION_EVERY] = [9, 13];

/**
 * Adds a typical transaction: a purchase, a refund or a card verification, depending on `round`.
 */
export function addTypicalPayment(exchange: Exchange, card: Card, round: number, time?: number) {
  const last = card.payments.at(-1);
  const timeOption = time === undefined ? {} : { time };
  if (round % REFUND_EVERY === REFUND_EVERY - 1 && last?.type === 'auth') {
    return refundPayment(exchange, card, last, timeOption);
  }
  if (round % VERIFICATION_EVERY === VERIFICATION_EVERY - 1) {
    const verification = charge(exchange, card, {
      ...CARD_VERIFICATION,
      ...timeOption,
      type: 'verification',
    });
    return refundPayment(exchange, card, verification, { ...timeOption, type: 'Void' });
  }
  const [merchant, amount, currency] = PURCHASES[round % PURCHASES.length] ?? PURCHASES[0];
  charge(exchange, card, { merchant, amount: new Decimal(amount), currency, ...timeOption });
}

export const chargeMonthlyFee = (exchange: Exchange, card: Card, time?: number) =>
  charge(exchange, card, {
    ...MONTHLY_FEE,
    type: 'maintain_fee',
    ...(time !== undefined && { time }),
  });

const FIRST_PURCHASE_DELAY_MS = 20 * MINUTE;
const PURCHASE_INTERVAL_MS = 7 * HOUR;
const FEE_INTERVAL_MS = 30 * DAY;

const paymentPlansOf = defineAccountState('card payment plans', () => ({
  byCard: new Map<Card, { round: number; nextPurchaseAt: number; nextFeeAt: number }>(),
}));

/**
 * Charges purchases and the monthly fee automatically while a card has a balance. If the card is
 * frozen, they are declined.
 */
export function makeAutomaticPayments(exchange: Exchange, account: Account) {
  const plans = paymentPlansOf(exchange, account).byCard;
  const now = exchange.now();
  for (const card of cardsOf(exchange, account).all) {
    if (card.number === '') continue;
    const plan = plans.get(card) ?? {
      round: 0,
      nextPurchaseAt: now + FIRST_PURCHASE_DELAY_MS,
      nextFeeAt: now + FEE_INTERVAL_MS,
    };
    plans.set(card, plan);
    const hasBalance = cardBalanceOf(card).gt(0);
    if (now >= plan.nextPurchaseAt) {
      if (hasBalance) addTypicalPayment(exchange, card, plan.round);
      plan.round += 1;
      plan.nextPurchaseAt = now + PURCHASE_INTERVAL_MS;
    }
    if (now >= plan.nextFeeAt) {
      if (hasBalance) chargeMonthlyFee(exchange, card);
      plan.nextFeeAt = now + FEE_INTERVAL_MS;
    }
  }
}
