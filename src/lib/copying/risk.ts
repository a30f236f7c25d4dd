import { Decimal } from '../decimal';
import type { ContractTerms } from '../futures';

const KEEP_RATE = new Decimal('0.0075');
const MAX_FEE_RATE = new Decimal('0.005');

/** Copied positions that come without their rates count with these, not with those of futures. */
export const withCopiedRates = <Position extends ContractTerms>(position: Position): Position => ({
  ...position,
  keepRate: position.keepRate ?? KEEP_RATE,
  maxFeeRate: position.maxFeeRate ?? MAX_FEE_RATE,
});
