import type { FuturesPosition } from '@/data/futures/account';
import { tryParseDecimal } from '@/lib/decimal';
import type { LiquidationPrice } from '@/lib/futures';

/** The exchange sends 0 for a position that is never liquidated. */
export function liquidationPriceOf({ reducePrice }: FuturesPosition): LiquidationPrice {
  const price = tryParseDecimal(reducePrice);
  return price?.lte(0) ? 'never' : price;
}
