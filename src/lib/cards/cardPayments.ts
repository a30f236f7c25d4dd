import type { Decimal } from '../decimal';

/** Payment with a card, or a refund, in USD. */
export interface CardCharge {
  readonly amount: Decimal;
  /** Fees for the payment itself, and for foreign currencies and countries. */
  readonly fees: readonly Decimal[];
  /** Whether it is a refund. */
  readonly isCredit: boolean;
}

/** Returns what is deducted from the card, including fees. Negative for refunds. */
export const deductedFromCard = ({ amount, fees, isCredit }: CardCharge): Decimal =>
  fees.reduce((sum, fee) => sum.plus(fee), isCredit ? amount.neg() : amount);

export const cardBalance = (toppedUp: Decimal, charges: readonly CardCharge[]): Decimal =>
  charges.reduce((balance, charge) => balance.minus(deductedFromCard(charge)), toppedUp);
