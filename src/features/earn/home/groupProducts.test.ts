import { expect, test } from 'vitest';
import type { EarnProduct } from '@/data/earn';
import { findBestProduct } from '../products/findBestProduct';
import {
  type EarnProductFilter,
  formatRateRange,
  groupProducts,
  NO_PRODUCT_FILTER,
} from './groupProducts';

const product = (id: string, coin: string, annualRate: string, more = {}): EarnProduct => ({
  id,
  coin,
  annualRate,
  productName: '',
  lockPeriod: null,
  productType: 'FLEXIBLE',
  startTime: null,
  endTime: null,
  status: 'SUBSCRIBING',
  icon: '',
  label: '',
  ...more,
});
const FIXED = { productType: 'FIXED' } as const;

const PRODUCTS = [
  product('1', 'USDT', '0.015'),
  product('2', 'BTC', '0.02'),
  product('3', 'USDT', '0.032', FIXED),
  product('4', 'USDT', '0.032', FIXED),
  product('5', 'USDT', '0.09', { ...FIXED, status: 'COMPLETED' }),
  product('6', 'ETH', '0.042', FIXED),
];

/** Expected groups: coin, range of rates, and ID of the best product. */
test.each<[string, Partial<EarnProductFilter>, readonly string[]]>([
  ['all products', {}, ['USDT 1.50%-9.00% 3', 'BTC 2.00% 2', 'ETH 4.20% 6']],
  ['flexible products', { type: 'FLEXIBLE' }, ['USDT 1.50% 1', 'BTC 2.00% 2']],
  ['fixed products of one coin', { coin: 'USDT', type: 'FIXED' }, ['USDT 3.20%-9.00% 3']],
  ['products of coins that the user holds', { showsOnlyHeld: true }, ['ETH 4.20% 6']],
])('lists coins with their rates and best product: %s', (_, filter, expected) => {
  const groups = groupProducts(
    PRODUCTS,
    { ...NO_PRODUCT_FILTER, ...filter },
    new Set(['ETH', 'XRP']),
  );
  expect(
    groups.map(
      (group) => `${group.coin} ${formatRateRange(group)} ${findBestProduct(group.products)?.id}`,
    ),
  ).toEqual(expected);
});
