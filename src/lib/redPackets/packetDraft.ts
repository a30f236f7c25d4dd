import { Decimal, divideDecimals } from '../decimal';

/** `lucky`: random shares. `normal`: equal shares. */
export type PacketKind = 'lucky' | 'normal';

/** Red packet that the user is creating. `count` is the number of shares. */
export interface PacketDraft {
  readonly kind: PacketKind;
  readonly amount: Decimal;
  readonly count: number;
  /** Decimals of the coin. */
  readonly decimals: number;
}

export const MAX_SHARES = 100;
const MIN_VALUE_USDT = '0.01';
const LARGE_VALUE_USDT = 500;

/** Returns the amount of each share in a `normal` packet. */
export const amountPerShare = ({ amount, count, decimals }: PacketDraft): Decimal =>
  divideDecimals(amount, new Decimal(count)).toDecimalPlaces(decimals, Decimal.ROUND_DOWN);

/**
 * Returns the amount that is deducted from the account. In a `normal` packet, the remainder that
 * can't be divided stays there.
 */
export const deductedAmount = (draft: PacketDraft): Decimal =>
  draft.kind === 'lucky' ? draft.amount : amountPerShare(draft).times(draft.count);

/** Returns whether the user has to confirm the packet a second time. */
export const isLargePacket = (worth: Decimal): boolean => worth.gt(LARGE_VALUE_USDT);

/** `unknownWorth`: the value or the available amount is unknown. */
export type CreationProblem =
  'noAmount' | 'wrongCount' | 'tooSmall' | 'moreThanAvailable' | 'unknownWorth' | 'belowMinWorth';

/**
 * Returns the first reason why the packet can't be created, or null. Pass null for `available` and
 * `worth` while they are unknown, never 0.
 */
export function findCreationProblem(
  draft: PacketDraft,
  available: Decimal | null,
  worth: Decimal | null,
): CreationProblem | null {
  const { amount, count, decimals } = draft;
  if (!amount.gt(0)) return 'noAmount';
  if (!Number.isInteger(count) || count < 1 || count > MAX_SHARES) return 'wrongCount';
  const unit = new Decimal(10).pow(-decimals);
  if (amount.lt(unit.times(count))) return 'tooSmall';
  if (available && amount.gt(available)) return 'moreThanAvailable';
  if (!available || !worth) return 'unknownWorth';
  return worth.lt(MIN_VALUE_USDT) ? 'belowMinWorth' : null;
}
