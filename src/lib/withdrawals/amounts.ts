import { Decimal, maxDecimal, minDecimal } from '../decimal';

/**
 * Fee and limits of a withdrawal, or of a payment to another user. `fee` and `maxAmount` are null
 * until they are loaded.
 */
export interface WithdrawalTerms {
  readonly fee: Decimal | null;
  /**
   * Minimum amount that has to arrive. Null if there is none or it isn't loaded, and for payments
   * to other users, whose minimum only the exchange checks.
   */
  readonly minAmount: Decimal | null;
  readonly maxAmount: Decimal | null;
  /** Decimal places of the amount that arrives. */
  readonly decimals: number;
}

interface AvailableFunds {
  readonly balance: Decimal | null;
  /** What is left of the 24-hour allowance, in the coin; `unlimited` for users without a limit. */
  readonly allowance: Decimal | 'unlimited' | null;
}

const roundDown = (amount: Decimal, decimals: number) =>
  amount.toDecimalPlaces(decimals, Decimal.ROUND_DOWN);

/** Returns the largest amount that the user can enter, including the fee. */
export function maxWithdrawal(
  { balance, allowance }: AvailableFunds,
  { maxAmount: max, decimals }: Pick<WithdrawalTerms, 'maxAmount' | 'decimals'>,
): Decimal | null {
  if (!balance || !max || !allowance) return null;
  const limit = allowance === 'unlimited' ? max : minDecimal(max, allowance);
  return maxDecimal(roundDown(minDecimal(balance, limit), decimals), new Decimal(0));
}

/**
 * Returns the amount that arrives after the fee, or a negative amount if the fee is larger. The
 * account is charged this amount plus the fee.
 */
export const arrivingAmount = (
  amount: Decimal,
  { fee, decimals }: Pick<WithdrawalTerms, 'fee' | 'decimals'>,
): Decimal | null => fee && roundDown(amount.minus(fee), decimals);

/** Returns the smallest amount that the user has to enter for `arriving` to arrive. */
export const amountIncludingFee = (
  arriving: Decimal,
  { fee, decimals }: Pick<WithdrawalTerms, 'fee' | 'decimals'>,
): Decimal | null => fee && arriving.plus(fee).toDecimalPlaces(decimals, Decimal.ROUND_UP);

/**
 * Returns the smallest amount that the user can enter. Without a minimum, the smallest unit of the
 * coin still has to arrive.
 */
export const minWithdrawal = (terms: WithdrawalTerms): Decimal | null =>
  amountIncludingFee(
    maxDecimal(terms.minAmount ?? new Decimal(0), new Decimal(10).pow(-terms.decimals)),
    terms,
  );

/**
 * `moreThanPossible`: above the result of `maxWithdrawal`. `outOfLimits`: too little or too much
 * would arrive.
 */
export type AmountProblem = 'moreThanPossible' | 'outOfLimits';

/**
 * Returns null if the amount can be withdrawn, and undefined while the balance, the fee or a limit
 * isn't loaded.
 */
export function findAmountProblem(
  amount: Decimal,
  withdrawable: Decimal | null,
  terms: WithdrawalTerms,
): AmountProblem | null | undefined {
  const arriving = arrivingAmount(amount, terms);
  if (!withdrawable || !arriving || !terms.maxAmount) return undefined;
  if (amount.gt(withdrawable)) return 'moreThanPossible';
  const isEnough = arriving.gt(0) && (!terms.minAmount || arriving.gte(terms.minAmount));
  return isEnough && arriving.lte(terms.maxAmount) ? null : 'outOfLimits';
}
