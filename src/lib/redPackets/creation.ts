import { Decimal, divideDecimals } from '../decimal';

/** `lucky`: random shares. `normal`: equal shares. */
export type PacketKind = 'lucky' | 'normal';

/** Amount of a red packet, its number of shares, and the decimals of its coin. */
export interface PacketSum {
  readonly kind: PacketKind;
  readonly amount: Decimal;
  readonly count: number;
  readonly decimals: number;
}

export const MAX_SHARES = 100;
/** Limits in USDT. */
const MIN_WORTH = '0.01';
const LARGE_WORTH = 500;

/** Returns the amount of each share in a `normal` packet. */
export const amountPerShare = ({ amount, count, decimals }: PacketSum): Decimal =>
  divideDecimals(amount, new Decimal(count)).toDecimalPlaces(decimals, Decimal.ROUND_DOWN);

/**
 * Returns the amount that is deducted from the account. In a `normal` packet, the remainder that
 * can't be divided stays there.
 */
export const deductedAmount = (sum: PacketSum): Decimal =>
  sum.kind === 'lucky' ? sum.amount : amountPerShare(sum).times(sum.count);

/** Returns whether the user has to confirm the packet a second time. */
export const isLargePacket = (worth: Decimal): boolean => worth.gt(LARGE_WORTH);

export type CreationProblem =
  'noAmount' | 'wrongCount' | 'tooSmall' | 'moreThanAvailable' | 'unknownWorth' | 'belowMinWorth';

/**
 * Returns the first reason why the packet can't be created, or null. Pass null for `available` and
 * `worth` while they are unknown, never 0.
 */
export function findCreationProblem(
  sum: PacketSum,
  available: Decimal | null,
  worth: Decimal | null,
): CreationProblem | null {
  const { amount, count, decimals } = sum;
  if (!amount.gt(0)) return 'noAmount';
  if (!Number.isInteger(count) || count < 1 || count > MAX_SHARES) return 'wrongCount';
  const unit = new Decimal(10).pow(-decimals);
  if (amount.lt(unit.times(count))) return 'tooSmall';
  if (available && amount.gt(available)) return 'moreThanAvailable';
  if (!available || !worth) return 'unknownWorth';
  return worth.lt(MIN_WORTH) ? 'belowMinWorth' : null;
}
