import { oneOf } from '@/lib/read';
import { storedChoice } from '@/platform/storage';

/** Which price of a contract the page and its candles are about. */
export type PriceKind = 'latest' | 'mark';

export const priceKind = storedChoice<PriceKind>(
  'coin_detail_price_type',
  oneOf('latest', 'mark'),
  'latest',
  { of: 'user' },
);
