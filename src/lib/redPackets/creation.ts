import { Decimal, divideDecimals } from '../decimal';

/** `lucky`: what each gets is left to chance. `normal`: all get the same. */
export type PacketKind = 'lucky' | 'normal';

/** What is divided, into how many shares, and the decimals of its coin. */
export interface PacketSum {
  readonly kind: PacketKind;
  readonly amount: Decimal;
  readonly count: number;
  readonly decimals: number;
}

export const MOST_SHARES = 100;
/** In USDT. */
const LEAST_WORTH = '0.01';
const LARGE_WORTH = 500;

/** What each gets of an equal packet. */
export const shareOfEach = ({ amount, count, decimals }: PacketSum): Decimal =>
  divideDecimals(amount, new Decimal(count)).toDecimalPlaces(decimals, Decimal.ROUND_DOWN);

/** What leaves the account: an equal packet leaves out what can't be divided. */
export const takenAmount = (sum: PacketSum): Decimal =>
  sum.kind === 'lucky' ? sum.amount : shareOfEach(sum).times(sum.count);

/** Such a packet is confirmed a second time. */
export const isLargePacket = (worth: Decimal): boolean => worth.gt(LARGE_WORTH);

export type CreationProblem =
  'noAmount' | 'wrongCount' | 'tooSmall' | 'moreThanAvailable' | 'notKnown' | 'worthNothing';

/** The first thing that keeps a packet from being made; null is what nobody knows, never 0. */
export function findCreationProblem(
  sum: PacketSum,
  available: Decimal | null,
  worth: Decimal | null,
): CreationProblem | null {
  const { amount, count, decimals } = sum;
  if (!amount.gt(0)) return 'noAmount';
  if (!Number.isInteger(count) || count < 1 || count > MOST_SHARES) return 'wrongCount';
  const unit = new Decimal(10).pow(-decimals);
  if (amount.lt(unit.times(count))) return 'tooSmall';
  if (available && amount.gt(available)) return 'moreThanAvailable';
  if (!available || !worth) return 'notKnown';
  return worth.lt(LEAST_WORTH) ? 'worthNothing' : null;
}
