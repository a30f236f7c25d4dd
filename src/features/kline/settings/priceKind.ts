import { oneOf } from '@/lib/read';
import { storedSetting } from '@/platform/storage';

/** Price of a contract that the page and its candles show. */
export type PriceKind = 'latest' | 'mark';

export const priceKind = storedSetting<PriceKind>(
  'coin_detail_price_type',
  oneOf('latest', 'mark'),
  'latest',
  { of: 'user' },
);
