import type { Decimal } from '../decimal';

/** What a payment does to a card, in USD. */
export interface CardCharge {
  readonly amount: Decimal;
  /** Of the payment itself, and for another currency or country. */
  readonly fees: readonly Decimal[];
  /** It comes back to the card. */
  readonly isCredit: boolean;
}

/** All that a payment takes from a card; less than nothing where it comes back. */
export const takenFromCard = ({ amount, fees, isCredit }: CardCharge): Decimal =>
  fees.reduce((sum, fee) => sum.plus(fee), isCredit ? amount.neg() : amount);

/** What is on a card, of all that has arrived there. */
export const cardBalance = (toppedUp: Decimal, charges: readonly CardCharge[]): Decimal =>
  charges.reduce((balance, charge) => balance.minus(takenFromCard(charge)), toppedUp);
