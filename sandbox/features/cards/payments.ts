import type { CardCharge } from '@/lib/cards';
import { Decimal } from '@/lib/decimal';
import type { ServerText } from '../../http/inLanguage';
import { ZERO } from '../../ledger/sumOf';

/**
 * Types as in the exchange's records, except for `payout`: the balance that a cancelled card
 * returns.
 */
export type PaymentType = 'auth' | 'refund' | 'verification' | 'Void' | 'maintain_fee' | 'payout';

/** Transaction of a card: a payment, a fee or a refund. */
export interface Payment {
  readonly id: number;
  readonly time: number;
  readonly type: PaymentType;
  readonly merchant: string;
  /** In the merchant's currency. */
  readonly amount: Decimal;
  readonly currency: string;
  /** Amount converted to USD, the currency of the card. */
  readonly dollars: Decimal;
  readonly fee: Decimal;
  readonly crossBorderFee: Decimal;
  readonly isCredit: boolean;
  /** Null unless this is a refund. */
  readonly refundedPayment: Payment | null;
  state: 'authorized' | 'succeed' | 'failed';
  /** Why the payment was declined. */
  readonly reason: ServerText | null;
}

export const chargeOf = ({ dollars, fee, crossBorderFee, isCredit }: Payment): CardCharge => ({
  amount: dollars,
  fees: [fee, crossBorderFee],
  isCredit,
});

/** Leaves out declined payments, which are never charged. */
export const chargesOf = (payments: readonly Payment[]): readonly CardCharge[] =>
  payments.filter(({ state }) => state !== 'failed').map(chargeOf);

/** Value of one unit in USD. */
const CURRENCY_VALUES: Readonly<Record<string, string>> = {
  USD: '1',
  EUR: '1.1',
  GBP: '1.25',
  JPY: '0.0065',
};

export const isKnownCurrency = (name: string) => Object.hasOwn(CURRENCY_VALUES, name);

const FEE_RATE = '0.01';
const CROSS_BORDER_FEE_RATE = '0.015';
const DOLLAR_DECIMALS = 2;

/** Returns a price in USD, and its fees. Payments in USD have none. */
export function convertToDollars(amount: Decimal, currency: string) {
  const dollars = amount.times(CURRENCY_VALUES[currency] ?? 1).toDecimalPlaces(DOLLAR_DECIMALS);
  const feeOf = (rate: string) =>
    currency === 'USD'
      ? ZERO
      : dollars.times(rate).toDecimalPlaces(DOLLAR_DECIMALS, Decimal.ROUND_HALF_UP);
  return { dollars, fee: feeOf(FEE_RATE), crossBorderFee: feeOf(CROSS_BORDER_FEE_RATE) };
}
