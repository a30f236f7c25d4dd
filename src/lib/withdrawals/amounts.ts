import { Decimal, maxDecimal, minDecimal } from '../decimal';

/** What is asked of a sum that leaves the exchange. Null is what nobody knows yet, never 0. */
export interface WithdrawalTerms {
  readonly fee: Decimal | null;
  /** Of what arrives. Null where there is none: between users. */
  readonly least: Decimal | null;
  readonly most: Decimal | null;
  /** Those of what arrives. */
  readonly decimals: number;
}

interface Means {
  readonly balance: Decimal | null;
  /** What is left of the 24 hours' allowance, in the coin; `unlimited` for those who have none. */
  readonly allowance: Decimal | 'unlimited' | null;
}

const cut = (amount: Decimal, decimals: number) =>
  amount.toDecimalPlaces(decimals, Decimal.ROUND_DOWN);

/** The largest amount that can be typed now. */
export function mostToWithdraw(
  { balance, allowance }: Means,
  { most, decimals }: Pick<WithdrawalTerms, 'most' | 'decimals'>,
): Decimal | null {
  if (!balance || !most || !allowance) return null;
  const limits = allowance === 'unlimited' ? most : minDecimal(most, allowance);
  return maxDecimal(cut(minDecimal(balance, limits), decimals), new Decimal(0));
}

/** What arrives of an amount; the account pays that and the fee. Below 0 the fee is larger. */
export const arrivingAmount = (
  amount: Decimal,
  { fee, decimals }: Pick<WithdrawalTerms, 'fee' | 'decimals'>,
): Decimal | null => fee && cut(amount.minus(fee), decimals);

/** The least amount of which this much arrives. */
export const amountToArrive = (
  arriving: Decimal,
  { fee, decimals }: Pick<WithdrawalTerms, 'fee' | 'decimals'>,
): Decimal | null => fee && arriving.plus(fee).toDecimalPlaces(decimals, Decimal.ROUND_UP);

/** The least amount of which enough arrives; of an undivided coin at least its smallest part does. */
export const leastToWithdraw = (terms: WithdrawalTerms): Decimal | null =>
  amountToArrive(
    maxDecimal(terms.least ?? new Decimal(0), new Decimal(10).pow(-terms.decimals)),
    terms,
  );

/** Why an amount can't leave. */
export type AmountProblem = 'moreThanPossible' | 'outOfLimits';

/** Null for an amount that may leave; undefined while something that decides about it isn't known. */
export function findAmountProblem(
  amount: Decimal,
  possible: Decimal | null,
  terms: WithdrawalTerms,
): AmountProblem | null | undefined {
  const arriving = arrivingAmount(amount, terms);
  if (!possible || !arriving || !terms.most) return undefined;
  if (amount.gt(possible)) return 'moreThanPossible';
  const isEnough = arriving.gt(0) && (!terms.least || arriving.gte(terms.least));
  return isEnough && arriving.lte(terms.most) ? null : 'outOfLimits';
}
