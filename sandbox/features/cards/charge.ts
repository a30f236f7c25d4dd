import { allowsCard, takenFromCard } from '@/lib/cards';
import type { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { badParameter, decimalField, optionalText } from '../../http/readBody';
import { ZERO } from '../../ledger/sumOf';
import { accountIn } from '../../scenarios/accountIn';
import { balanceOf, type Card, cardsOf } from './cards';
import { nextNumber } from './holders';
import { chargeOf, inDollars, knowsCurrency, type Payment, type PaymentType } from './payments';

/** So long a merchant takes to collect what was authorised. */
const COLLECTING_MS = 5000;

const NOT_ACTIVE: ServerText = { en: 'The card is not active', zh: '卡片状态不可用' };
const TOO_LITTLE: ServerText = { en: 'Insufficient card balance', zh: '卡片余额不足' };

interface Price {
  readonly merchant: string;
  readonly amount: Decimal;
  readonly currency: string;
  readonly type?: PaymentType;
  /** Now, unless it was earlier. */
  readonly time?: number;
}

/** Pays with a card. Its state and its balance decide; what they refuse is in its records too. */
export function charge(exchange: Exchange, card: Card, price: Price): Payment {
  const { merchant, amount, currency, type = 'auth', time } = price;
  const asked: Payment = {
    id: nextNumber(exchange),
    time: time ?? exchange.now(),
    type,
    merchant,
    amount,
    currency,
    ...inDollars(amount, currency),
    isCredit: false,
    origin: null,
    state: time === undefined ? 'authorized' : 'succeed',
    reason: null,
  };
  const reason = !allowsCard('pay', card.state)
    ? NOT_ACTIVE
    : takenFromCard(chargeOf(asked)).gt(balanceOf(card))
      ? TOO_LITTLE
      : null;
  const payment: Payment = reason ? { ...asked, state: 'failed', reason } : asked;
  card.payments.push(payment);
  exchange.clock.after(COLLECTING_MS, () => {
    if (payment.state === 'authorized') payment.state = 'succeed';
  });
  return payment;
}

/** Gives a payment back, without its fees, whatever has become of the card. */
export function giveBackPayment(
  exchange: Exchange,
  card: Card,
  origin: Payment,
  { type = 'refund', time = exchange.now() }: { type?: PaymentType; time?: number } = {},
) {
  if (origin.state === 'failed') return;
  card.payments.push({
    ...origin,
    id: nextNumber(exchange),
    time,
    type,
    fee: ZERO,
    crossBorderFee: ZERO,
    isCredit: true,
    origin,
    state: 'succeed',
  });
}

/**
 * A merchant charges the latest card of an account, or the one that ends with these digits:
 * `POST /sandbox/card-payment {"amount": "20", "currency": "EUR", "merchant": "Café", "card": "1234"}`.
 */
export function chargeByMerchant(exchange: Exchange, request: Record<string, unknown>) {
  const { all } = cardsOf(exchange, accountIn(exchange, request));
  const ending = optionalText(request, 'card') ?? '';
  const card = all.find(({ number }) => number !== '' && number.endsWith(ending));
  if (!card) throw badParameter('card');
  const currency = optionalText(request, 'currency') ?? 'USD';
  if (!knowsCurrency(currency)) throw badParameter('currency');
  const merchant = optionalText(request, 'merchant') ?? 'Corner Shop';
  const amount = decimalField(request, 'amount');
  const { state, reason } = charge(exchange, card, { merchant, amount, currency });
  return { state, reason: reason?.en ?? null, balance: balanceOf(card).toString() };
}
