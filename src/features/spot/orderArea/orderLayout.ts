import { oneOf } from '@/lib/read';
import { storedSetting } from '@/platform/storage';

/**
 * `left` and `right` are the position of the order form beside the order book. `horizontal` has two
 * forms below the book, one for each side.
 */
export type OrderLayout = 'left' | 'horizontal' | 'right';

export const orderLayout = storedSetting<OrderLayout>(
  'kSpotOrderLayoutType',
  oneOf('left', 'horizontal', 'right'),
  'right',
  { of: 'user' },
);
