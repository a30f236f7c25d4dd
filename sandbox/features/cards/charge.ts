import { deductedFromCard, isCardActionAllowed } from '@/lib/cards';
import type { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { badParameter, decimalField, optionalText } from '../../http/readBody';
import { ZERO } from '../../ledger/sumOf';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import { type Card, cardBalanceOf, cardsOf } from './cards';
import { nextSerialNumber } from './holders';
import {
  chargeOf,
  convertToDollars,
  isKnownCurrency,
  type Payment,
  type PaymentType,
} from './payments';

/** Time until a merchant collects an authorised payment. */
const COLLECTION_DELAY_MS = 5000;

const NOT_ACTIVE: ServerText = { en: 'The card is not active', zh: '卡片状态不可用' };
const INSUFFICIENT_BALANCE: ServerText = { en: 'Insufficient card balance', zh: '卡片余额不足' };

interface ChargeRequest {
  readonly merchant: string;
  readonly amount: Decimal;
  readonly currency: string;
  readonly type?: PaymentType;
  /** Time of a past payment. Leave out for the current time. */
  readonly time?: number;
}

/** Pays with a card. Declined payments are recorded too. */
export function charge(exchange: Exchange, card: Card, request: ChargeRequest): Payment {
  const { merchant, amount, currency, type = 'auth', time } = request;
  const authorised: Payment = {
    id: nextSerialNumber(exchange),
    time: time ?? exchange.now(),
    type,
    merchant,
    amount,
    currency,
    ...convertToDollars(amount, currency),
    isCredit: false,
    refundedPayment: null,
    state: time === undefined ? 'authorized' : 'succeed',
    reason: null,
  };
  const reason = !isCardActionAllowed('pay', card.state)
    ? NOT_ACTIVE
    : deductedFromCard(chargeOf(authorised)).gt(cardBalanceOf(card))
      ? INSUFFICIENT_BALANCE
      : null;
  const payment: Payment = reason ? { ...authorised, state: 'failed', reason } : authorised;
  card.payments.push(payment);
  exchange.clock.after(COLLECTION_DELAY_MS, () => {
    if (payment.state === 'authorized') payment.state = 'succeed';
  });
  return payment;
}

/** Refunds a payment without its fees, whatever the state of the card. */
export function refundPayment(
  exchange: Exchange,
  card: Card,
  refundedPayment: Payment,
  { type = 'refund', time = exchange.now() }: { type?: PaymentType; time?: number } = {},
) {
  if (refundedPayment.state === 'failed') return;
  card.payments.push({
    ...refundedPayment,
    id: nextSerialNumber(exchange),
    time,
    type,
    fee: ZERO,
    crossBorderFee: ZERO,
    isCredit: true,
    refundedPayment,
    state: 'succeed',
  });
}

/**
 * Charges a card as a merchant does: `POST /sandbox/card-payment {"amount": "20", "currency":
 * "EUR", "merchant": "Café", "card": "1234"}`. `card` holds the last digits of the card number.
 * Without it, the latest card is charged.
 */
export function chargeByMerchant(exchange: Exchange, request: Record<string, unknown>) {
  const { all } = cardsOf(exchange, accountFromOptions(exchange, request));
  const lastDigits = optionalText(request, 'card') ?? '';
  const card = all.find(({ number }) => number !== '' && number.endsWith(lastDigits));
  if (!card) throw badParameter('card');
  const currency = optionalText(request, 'currency') ?? 'USD';
  if (!isKnownCurrency(currency)) throw badParameter('currency');
  const merchant = optionalText(request, 'merchant') ?? 'Corner Shop';
  const amount = decimalField(request, 'amount');
  const { state, reason } = charge(exchange, card, { merchant, amount, currency });
  return { state, reason: reason?.en ?? null, balance: cardBalanceOf(card).toString() };
}
