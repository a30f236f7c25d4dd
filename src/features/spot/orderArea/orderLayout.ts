import { oneOf } from '@/lib/read';
import { storedChoice } from '@/platform/storage';

/** Where the order form stands beside the order book; `horizontal` has a form for each side below it. */
export type OrderLayout = 'left' | 'horizontal' | 'right';

export const orderLayout = storedChoice<OrderLayout>(
  'kSpotOrderLayoutType',
  oneOf('left', 'horizontal', 'right'),
  'right',
  { of: 'user' },
);
