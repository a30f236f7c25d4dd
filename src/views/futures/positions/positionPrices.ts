import type { FuturesPosition } from '@/data/futures/account';
import { tryParseDecimal } from '@/lib/decimal';
import type { LiquidationPrice } from '@/lib/futures';

/** As the exchange tells it: without one, or at 0, the position is never liquidated. */
export function liquidationPriceOf({ reducePrice }: FuturesPosition): LiquidationPrice {
  const price = tryParseDecimal(reducePrice);
  return price?.gt(0) ? price : 'never';
}
