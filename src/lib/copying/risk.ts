import { Decimal } from '../decimal';
import type { ContractTerms, Given } from '../futures';

const KEEP_RATE = new Decimal('0.0075');
const MAX_FEE_RATE = new Decimal('0.005');

/** Copied positions that come without their rates count with these, not with those of futures. */
export const copiedTerms = <Terms extends ContractTerms>(
  terms: Terms,
): Terms & { keepRate: Given; maxFeeRate: Given } => ({
  ...terms,
  keepRate: terms.keepRate ?? KEEP_RATE,
  maxFeeRate: terms.maxFeeRate ?? MAX_FEE_RATE,
});
