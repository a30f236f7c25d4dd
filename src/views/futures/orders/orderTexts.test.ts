import { expect, test } from 'vitest';
import { type FuturesOrder, OrderStatus, readFuturesTriggerOrder } from '@/data/futures/orders';
import type { MarketSymbol } from '@/data/markets';
import { orderTexts, triggerOrderTexts } from './orderTexts';

const contract = {
  multiplier: '0.0001',
  quantityPrecision: 4,
  pricePrecision: 2,
} as unknown as MarketSymbol<'future'>;

/**
 * 21,282 USDT at 60,000 are 0.3547 BTC. The volume is a cent lower, so that it doesn't result in
 * whole contracts.
 */
const order = {
  type: 2,
  open: 'OPEN',
  volume: '21281.99',
  avgPrice: '60000',
  dealVolume: '3547',
  status: OrderStatus.filled,
} as FuturesOrder;

test.each<[string, Partial<FuturesOrder>, string, string]>([
  ['filled at the expected price', {}, '0.3547', '0.3547'],
  ['filled at another price', { avgPrice: '60020' }, '0.3547', '0.3547'],
  [
    'cancelled after it was partly filled',
    { status: OrderStatus.cancelled, dealVolume: '20' },
    '0.3547',
    '0.0020',
  ],
])(
  'shows the quantity of a market order in whole contracts: %s',
  (_, changes, quantity, filled) => {
    const texts = orderTexts({ ...order, ...changes }, contract, String);
    expect([texts.quantity, texts.filled]).toEqual([quantity, filled]);
  },
);

test.each([
  [{}, 'trade_orderMarket', '--'],
  [{ type: 2, price: '50000' }, '50,000.00', 'trade_orderMarket'],
  [{ price: '50000' }, '50,000.00', '50,000.00'],
  [{ price: 'much' }, '--', '--'],
])(
  'shows the price of a planned order with %j as %s, and as %s once it has ended',
  (...columns) => {
    const [fields, price, endedPrice] = columns;
    const order = readFuturesTriggerOrder({ triggerOrderId: 1, triggerType: 3, ...fields });
    expect(triggerOrderTexts(order, contract, String)).toMatchObject({ price, endedPrice });
  },
);
