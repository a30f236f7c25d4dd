import type { CardCharge } from '@/lib/cards';
import { Decimal } from '@/lib/decimal';
import type { ServerText } from '../../http/inLanguage';
import { ZERO } from '../../ledger/sumOf';

/** As records call them, but for `payout`: what a card that is cancelled gives back. */
export type PaymentType = 'auth' | 'refund' | 'verification' | 'Void' | 'maintain_fee' | 'payout';

/** What has been paid with a card, was taken from it, or came back to it. */
export interface Payment {
  readonly id: number;
  readonly time: number;
  readonly type: PaymentType;
  readonly merchant: string;
  /** In the merchant's currency. */
  readonly amount: Decimal;
  readonly currency: string;
  /** What it comes to on the card, in USD. */
  readonly dollars: Decimal;
  readonly fee: Decimal;
  readonly crossBorderFee: Decimal;
  readonly isCredit: boolean;
  /** Which payment it gives back. */
  readonly origin: Payment | null;
  state: 'authorized' | 'succeed' | 'failed';
  /** Why it was refused. */
  readonly reason: ServerText | null;
}

export const chargeOf = ({ dollars, fee, crossBorderFee, isCredit }: Payment): CardCharge => ({
  amount: dollars,
  fees: [fee, crossBorderFee],
  isCredit,
});

/** What was refused has taken nothing. */
export const chargesOf = (payments: readonly Payment[]): readonly CardCharge[] =>
  payments.filter(({ state }) => state !== 'failed').map(chargeOf);

/** In USD. */
const CURRENCIES: Readonly<Record<string, string>> = {
  USD: '1',
  EUR: '1.1',
  GBP: '1.25',
  JPY: '0.0065',
};

export const knowsCurrency = (name: string) => Object.hasOwn(CURRENCIES, name);

const FEE = '0.01';
const CROSS_BORDER_FEE = '0.015';
const CENTS = 2;

/** What a price comes to on a card. Only other currencies bear fees. */
export function inDollars(amount: Decimal, currency: string) {
  const dollars = amount.times(CURRENCIES[currency] ?? 1).toDecimalPlaces(CENTS);
  const feeOf = (rate: string) =>
    currency === 'USD' ? ZERO : dollars.times(rate).toDecimalPlaces(CENTS, Decimal.ROUND_HALF_UP);
  return { dollars, fee: feeOf(FEE), crossBorderFee: feeOf(CROSS_BORDER_FEE) };
}
