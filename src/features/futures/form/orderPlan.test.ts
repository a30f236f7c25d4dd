import { describe, expect, test } from 'vitest';
import type { Contract, FuturesUserConfig } from '@/data/futures/account';
import { type OrderFunds, orderBody } from '@/data/futures/orders';
import { Decimal } from '@/lib/decimal';
import { requestOf } from '../placing/orderRequest';
import { EMPTY_FORM, type FuturesOrderForm, NO_TARGETS } from './FuturesOrderForm';
import { type OrderSetting, opensInstead, planOrder } from './orderPlan';

const d = (value: number | string) => new Decimal(value);
const NOTHING = { quantity: d(0), closable: d(0) };

const contract = {
  symbol: 'BTCUSDT',
  base: 'BTC',
  quote: 'USDT',
  multiplier: '0.001',
  record: { id: 12 },
} as Contract;

const config: FuturesUserConfig = {
  marginModel: 'isolated',
  mergeSplitFlag: 'merged',
  positionModel: 'hedge',
  nowLevel: 20,
  sellNowLevel: 20,
  minLevel: 1,
  maxLevel: 125,
  leverCeiling: {},
  expireTime: 14,
};

const setting: OrderSetting = {
  contract,
  config,
  unit: 'cost',
  strategy: 'GTC',
  prices: { last: d(60_000), bestAsk: d(60_001), bestBid: d(59_999) },
  markPrice: d(60_000),
  available: d(1000),
  balance: d(2000),
  marginKept: d(57),
  held: { long: NOTHING, short: NOTHING },
  resting: d(0),
  feeRates: {
    openTakerFee: '0.0005',
    openMakerFee: '0.0002',
    closeTakerFee: '0.0006',
    closeMakerFee: '0.0003',
  },
  tiers: [
    { maxValue: d(50_000), keepRate: d('0.004') },
    { maxValue: d(250_000), keepRate: d('0.005') },
  ],
};

const plan = (
  form: Partial<FuturesOrderForm>,
  changes: Partial<OrderSetting> = {},
  buys = true,
) => {
  const whole = { ...EMPTY_FORM, ...form };
  const now = { ...setting, ...changes };
  const planned = planOrder(whole, buys, now);
  const request = requestOf(whole, planned, now);
  return { ...planned, body: request && orderBody(request) };
};
const text = (value: Decimal | string | null) => value?.toString();

describe('what is typed becomes whole contracts', () => {
  test.each([
    ['coins', '0.0165'],
    ['cost', '50'],
    ['value', '1000'],
  ] as const)('in %s', (unit, quantity) => {
    const market = plan({ type: 'market', quantity }, { unit });
    expect([market.contracts, market.value, market.margin, market.fee].map(text)).toEqual([
      '16',
      '960',
      '48',
      '0.48',
    ]);
    expect(market.body).toMatchObject({ volume: '960', price: 0, type: 2 });
    const limit = plan({ price: '60000', quantity }, { unit });
    expect(limit.body).toMatchObject({ volume: '16', price: 60000, type: 1, leverageLevel: 20 });
    expect(text(limit.fee)).toBe('0.192');
  });

  test('of all there is', () => {
    const all = plan({ price: '60000', ratio: 100 });
    expect([all.contracts, all.margin, all.mostInUnit].map(text)).toEqual(['333', '999', '1000']);
  });
});

describe('the price that counts', () => {
  test.each<[string, Partial<FuturesOrderForm>, boolean, string | undefined]>([
    ['the best ask to buy', { usesBestPrice: true, price: '1' }, true, '60001'],
    ['the best bid to sell', { usesBestPrice: true, price: '1' }, false, '59999'],
    [
      'the trigger price',
      { type: 'trigger', triggersMarket: true, triggerPrice: '59000' },
      true,
      '59000',
    ],
    [
      'the own price after a trigger',
      { type: 'trigger', triggerPrice: '59000', price: '58000' },
      true,
      '58000',
    ],
    ['none', { price: '0' }, true, undefined],
  ])('%s', (_, form, buys, price) => {
    expect(text(plan({ ...form, quantity: '50' }, {}, buys).price)).toBe(price);
  });
});

test.each([
  ['at the best price of the other side an order can’t only make', { usesBestPrice: true }, 1],
  ['a planned order has a price of its own', { usesBestPrice: true, type: 'trigger' as const }, 5],
])('%s', (_, form, type) => {
  const entered = { price: '58000', triggerPrice: '59000', quantity: '50' };
  expect(plan({ ...entered, ...form }, { strategy: 'Post Only' }).body).toMatchObject({ type });
});

test('an order is as large as money and ceiling allow on its side', () => {
  const limits = {
    config: { ...config, leverCeiling: { '20': '2' } },
    held: { long: NOTHING, short: { quantity: d('1.5'), closable: d('1.5') } },
    available: d(1_000_000),
  };
  expect(text(plan({ price: '60000' }, limits, false).most)).toBe('0.5');
  expect(text(plan({ price: '60000' }, limits, true).most)).toBe('3.5');
  expect(plan({ price: '60000' }, { available: null }).most).toBeNull();
});

test('a bonus that pays fees leaves room for the usual ones until the user’s own are known', () => {
  const funds = { paysFees: true } as OrderFunds;
  const early = plan({ price: '60000', ratio: 100 }, { funds, feeRates: null });
  expect([early.mostInUnit?.toFixed(2), early.fee]).toEqual(['990.09', null]);
});

/** Sells in one-way mode, with so many coins held long. */
function sell(quantity: string, long: string) {
  const held = { long: { quantity: d(long), closable: d(long) }, short: NOTHING };
  const oneWay = { config: { ...config, positionModel: 'oneWay' }, held, unit: 'coins' } as const;
  return plan({ price: '60000', quantity }, oneWay, false);
}

test('in one-way mode an order against the position needs money for the rest only', () => {
  // 30,000 at the rate of closing.
  expect(text(sell('0.5', '0.5').fee)).toBe('9');
  const turn = sell('0.8', '0.5');
  expect([turn.contracts, turn.margin, turn.lacksMoney].map(String)).toEqual([
    '800',
    '900',
    'false',
  ]);
  expect(turn.body).toMatchObject({ open: 'OPEN', side: 'SELL' });
});

const OPENS = { open: 'OPEN', leverageLevel: 10 };
const CLOSES = { open: 'CLOSE', volume: '500', leverageLevel: 20 };

test.each([
  ['that ends it closes so many contracts', '0.5', {}, CLOSES],
  ['beyond it names a value', '0.8', {}, { ...OPENS, volume: '48000' }],
  ['for what others wait to close takes their place', '0.5', { closable: d('0.3') }, OPENS],
  ['names no contracts of what is closed by its id only', '0.5', { isApart: true }, OPENS],
])('in one-way mode an order at market %s', (_, quantity, changes, body) => {
  const held = {
    long: { quantity: d('0.5'), closable: d('0.5'), ...changes },
    short: NOTHING,
  };
  const modes = { ...config, positionModel: 'oneWay', sellNowLevel: 10 } as const;
  const oneWay = { config: modes, held, unit: 'coins' } as const;
  const targets = { ...NO_TARGETS, stopLoss: '70000' };
  const sold = plan({ type: 'market', quantity, targets }, oneWay, false);
  expect(sold.body).toMatchObject({ ...body, isOto: body.open === 'OPEN' });
});

test.each([
  { quantity: '0.5', read: '0.5', now: '0', opens: true },
  { quantity: '0.5', read: '0.8', now: '0.6', opens: false },
  { quantity: '0.8', read: '0.5', now: '0.3', opens: true },
  { quantity: '0.8', read: '0.5', now: '0.6', opens: false },
  { quantity: '0.5', read: '0', now: '0', opens: false },
])('$quantity sold where $read was held, and now $now: opens instead: $opens', (order) => {
  const { quantity, read, now, opens } = order;
  expect(opensInstead(sell(quantity, read), sell(quantity, now))).toBe(opens);
});

test('closing never sends more than there is, and needs nothing', () => {
  const held = { long: { quantity: d('0.5'), closable: d('0.3') }, short: NOTHING };
  const close = { action: 'close', price: '60000' } as const;
  const all = plan({ ...close, ratio: 100 }, { held }, false);
  expect([all.side, all.contracts, all.margin].map(String)).toEqual(['long', '300', '0']);
  expect(plan({ ...close, quantity: '900.01' }, { held }, false).body).toMatchObject({
    open: 'CLOSE',
    side: 'SELL',
    volume: '300',
  });
  expect(text(plan({ ...close, ratio: 50 }, { held }, true).contracts)).toBe('0');
  const withoutPrice = { held, prices: {}, markPrice: null };
  expect(plan({ ...close, type: 'market', ratio: 100 }, withoutPrice, false).body).toMatchObject({
    price: 0,
    volume: '300',
  });
});

test.each([
  ['isolated, long', 'isolated', true, '57286.4'],
  ['isolated, short', 'isolated', false, '62686.5'],
  ['cross, long', 'cross', true, '56367.6'],
  ['cross, short', 'cross', false, '63599.8'],
] as const)('forecast of the liquidation price: %s', (_, marginModel, buys, price) => {
  const { liquidation } = plan(
    { type: 'market', quantity: '0.5' },
    { config: { ...config, marginModel }, unit: 'coins', available: d(5000) },
    buys,
  );
  expect(liquidation === 'never' ? liquidation : liquidation?.toFixed(1, Decimal.ROUND_DOWN)).toBe(
    price,
  );
});

test.each([
  ['a share of the order', { ratio: 50 }, { isBatch: 1, tpslVolume: 8 }],
  ['a quantity of its own', { quantity: '0.0059' }, { isBatch: 1, tpslVolume: 5 }],
  ['the entire position', { isPart: false }, { isBatch: 0 }],
])('targets for %s', (_, fields, members) => {
  const targets = { ...NO_TARGETS, takeProfit: '61000', ...fields };
  const { body } = plan({ price: '60000', quantity: '50', targets });
  expect(body).toMatchObject({ isOto: true, takerProfitTrigger: '61000', ...members });
  expect(
    plan({ price: '60000', quantity: '50', targets, type: 'trigger', triggerPrice: '59000' }).body,
  ).toMatchObject({ isOto: false });
});
