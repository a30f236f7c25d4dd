import type { FuturesPosition } from '@/data/futures/account';
import { tryParseDecimal } from '@/lib/decimal';
import type { LiquidationPrice } from '@/lib/futures';

/** As the exchange tells it: at 0 the position is never liquidated. */
export function liquidationPriceOf({ reducePrice }: FuturesPosition): LiquidationPrice {
  const price = tryParseDecimal(reducePrice);
  return price?.lte(0) ? 'never' : price;
}
