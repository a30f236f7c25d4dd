/*
 * Tests the figures of an order together with the request body made from them. `plan` merges a few
 * form fields and conditions into the defaults below, runs `calculateOrder`, and passes the result
 * to `createOrderRequest` and `orderBody`. A case therefore only states what differs from an
 * isolated, 20x hedge mode account without positions. The expected numbers follow from a price of
 * about 60,000 and contracts of 0.001 BTC.
 */
import { describe, expect, test } from 'vitest';
import type { Contract, FuturesUserConfig } from '@/data/futures/account';
import { type BonusFunds, orderBody } from '@/data/futures/orders';
import { Decimal } from '@/lib/decimal';
import { createOrderRequest } from '../placing/orderRequest';
import { EMPTY_FORM, type FuturesOrderForm, NO_TARGETS } from './FuturesOrderForm';
import { calculateOrder, type OrderConditions, opensMoreThanDisplayed } from './orderPlan';

/**
 * Fractions are passed as strings, so they never become inexact binary numbers.
 */
const d = (value: number | string) => new Decimal(value);
const NO_POSITION = { quantity: d(0), closable: d(0) };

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

/**
 * The four fee rates differ, as do the last, ask and bid prices, so a mix-up of two of them
 * changes a result.
 */
const conditions: OrderConditions = {
  contract,
  config,
  unit: 'cost',
  timeInForce: 'GTC',
  prices: { last: d(60_000), bestAsk: d(60_001), bestBid: d(59_999) },
  markPrice: d(60_000),
  available: d(1000),
  balance: d(2000),
  reservedMargin: d(57),
  positions: { long: NO_POSITION, short: NO_POSITION },
  openingOrders: d(0),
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

/** Calculates the order of the buy button, or of the sell button if `buys` is false. */
const plan = (
  form: Partial<FuturesOrderForm>,
  changes: Partial<OrderConditions> = {},
  buys = true,
) => {
  const fullForm = { ...EMPTY_FORM, ...form };
  // Replaces whole members, without merging nested ones. A case that changes one setting must
  // spread `config` itself.
  const currentConditions = { ...conditions, ...changes };
  const calculated = calculateOrder(fullForm, buys, currentConditions);
  const request = createOrderRequest(fullForm, calculated, currentConditions);
  // `body` stays empty if no request can be made from the plan.
  return { ...calculated, body: request && orderBody(request) };
};
const text = (value: Decimal | string | null) => value?.toString();

// All three entries mean slightly more than 16 contracts. A cost of 50 at 20x is a value of 1000,
// which is 0.01667 coins at 60,000. The 16 whole contracts are 0.016 coins, worth 960, with a
// margin of 960 / 20 = 48.
describe('rounds the typed quantity down to whole contracts', () => {
  test.each([
    ['coins', '0.0165'],
    ['cost', '50'],
    ['value', '1000'],
  ] as const)('entered as %s', (unit, quantity) => {
    const market = plan({ type: 'market', quantity }, { unit });
    expect([market.contracts, market.value, market.margin, market.fee].map(text)).toEqual([
      '16',
      '960',
      '48',
      '0.48',
    ]);
    // A market order that opens a position sends its value as the volume, while the limit order
    // below sends contracts. The fee also differs: 960 × 0.0005 = 0.48 as taker, but 960 × 0.0002
    // = 0.192 as maker.
    expect(market.body).toMatchObject({ volume: '960', price: 0, type: 2 });
    const limit = plan({ price: '60000', quantity }, { unit });
    expect(limit.body).toMatchObject({ volume: '16', price: 60000, type: 1, leverageLevel: 20 });
    expect(text(limit.fee)).toBe('0.192');
  });

  test('entered as 100 % of the maximum', () => {
    const all = plan({ price: '60000', ratio: 100 });
    // 1000 × 20 / 60,000 is 0.3333… coins, hence 333 contracts with a margin of 19,980 / 20 = 999.
    // The maximum itself isn't cut to whole contracts and must be displayed as 1000, not 999.99….
    expect([all.contracts, all.margin, all.maxInUnit].map(text)).toEqual(['333', '999', '1000']);
  });
});

describe('uses as the price of the order', () => {
  test.each<[string, Partial<FuturesOrderForm>, boolean, string | undefined]>([
    ['the best ask for a buy order', { usesBestPrice: true, price: '1' }, true, '60001'],
    ['the best bid for a sell order', { usesBestPrice: true, price: '1' }, false, '59999'],
    [
      'the trigger price if it triggers a market order',
      { type: 'trigger', triggersMarket: true, triggerPrice: '59000' },
      true,
      '59000',
    ],
    [
      'the limit price if it triggers a limit order',
      { type: 'trigger', triggerPrice: '59000', price: '58000' },
      true,
      '58000',
    ],
    ['nothing while the entered price is 0', { price: '0' }, true, undefined],
  ])('%s', (_, form, buys, price) => {
    expect(text(plan({ ...form, quantity: '50' }, {}, buys).price)).toBe(price);
  });
});

// The best price setting can still be on when the user switches to a trigger order. It must then
// have no effect, so the chosen Post Only applies to the limit price.
test.each([
  ['GTC for an order at the best opposite price', { usesBestPrice: true }, 1],
  [
    'Post Only for a trigger order with a limit price',
    { usesBestPrice: true, type: 'trigger' as const },
    5,
  ],
])('if the user has chosen Post Only, sends %s', (_, form, type) => {
  const entered = { price: '58000', triggerPrice: '59000', quantity: '50' };
  expect(plan({ ...entered, ...form }, { timeInForce: 'Post Only' }).body).toMatchObject({ type });
});

test('limits the quantity by the available money and by the ceiling for its side', () => {
  // With this much money, 333 coins would be affordable, so the ceiling of 2 coins at 20x decides.
  // Selling adds to the short position and leaves 2 − 1.5 = 0.5. For buying, the opposite position
  // adds room: 2 + 1.5 = 3.5.
  const limits = {
    config: { ...config, leverCeiling: { '20': '2' } },
    positions: { long: NO_POSITION, short: { quantity: d('1.5'), closable: d('1.5') } },
    available: d(1_000_000),
  };
  expect(text(plan({ price: '60000' }, limits, false).maxQuantity)).toBe('0.5');
  expect(text(plan({ price: '60000' }, limits, true).maxQuantity)).toBe('3.5');
  // An unknown balance makes the maximum unknown, not 0.
  expect(plan({ price: '60000' }, { available: null }).maxQuantity).toBeNull();
});

test("reserves default fees from a bonus that pays fees, until the user's own rates are loaded", () => {
  const funds = { paysFees: true } as BonusFunds;
  const planWithoutRates = plan({ price: '60000', ratio: 100 }, { funds, feeRates: null });
  // The reserved fees push the maximum cost below the 1000 available. The order's own fee stays
  // null, as default rates are only used for the reserve.
  expect([planWithoutRates.maxInUnit?.toFixed(2), planWithoutRates.fee]).toEqual(['990.09', null]);
});

/** Plans to sell `quantity` in one-way mode, against a long position of `long` coins. */
function sell(quantity: string, long: string) {
  const positions = { long: { quantity: d(long), closable: d(long) }, short: NO_POSITION };
  const oneWay = {
    config: { ...config, positionModel: 'oneWay' },
    positions,
    unit: 'coins',
  } as const;
  return plan({ price: '60000', quantity }, oneWay, false);
}

test('requires margin only for the part that exceeds the opposite position in one-way mode', () => {
  // 30,000 × 0.0003, the maker fee rate for closing.
  expect(text(sell('0.5', '0.5').fee)).toBe('9');
  // Selling 0.8 closes the 0.5 long and opens 0.3 short, so the margin is 0.3 × 60,000 / 20 = 900.
  // Margin for all 0.8 would be 2400, more than the 1000 available.
  const reversal = sell('0.8', '0.5');
  expect([reversal.contracts, reversal.margin, reversal.lacksMoney].map(String)).toEqual([
    '800',
    '900',
    'false',
  ]);
  expect(reversal.body).toMatchObject({ open: 'OPEN', side: 'SELL' });
});

const OPENS = { open: 'OPEN', leverageLevel: 10 };
/**
 * A closing market order sends contracts, 0.5 / 0.001 = 500, and the leverage of the long position
 * that it closes. An opening one sends the value, 0.8 × 60,000 = 48,000, and the leverage for
 * short positions.
 */
const CLOSES = { open: 'CLOSE', volume: '500', leverageLevel: 20 };

test.each([
  ['that only closes it is sent as a closing order', '0.5', {}, CLOSES],
  [
    'that exceeds it is sent as an opening order with a value',
    '0.8',
    {},
    { ...OPENS, volume: '48000' },
  ],
  [
    'is sent as an opening order if other closing orders have reserved contracts',
    '0.5',
    { closable: d('0.3') },
    OPENS,
  ],
  [
    'is sent as an opening order if some positions can only be closed by their ID',
    '0.5',
    { hasSeparatePositions: true },
    OPENS,
  ],
])('against a position in one-way mode, a market order %s', (_, quantity, changes, body) => {
  const positions = {
    long: { quantity: d('0.5'), closable: d('0.5'), ...changes },
    short: NO_POSITION,
  };
  const modes = { ...config, positionModel: 'oneWay', sellNowLevel: 10 } as const;
  const oneWay = { config: modes, positions, unit: 'coins' } as const;
  const targets = { ...NO_TARGETS, stopLoss: '70000' };
  const sold = plan({ type: 'market', quantity, targets }, oneWay, false);
  // The stop loss is only sent along if the order goes out as an opening one, even where it merely
  // closes the position.
  expect(sold.body).toMatchObject({ ...body, isOto: body.open === 'OPEN' });
});

// What counts is the part that opens a position. Selling 0.8 against 0.5 opens 0.3; if only 0.3 is
// left to close, it opens 0.5, which is more than displayed. If the position has grown to 0.6, it
// opens just 0.2. In the last row nothing was to be closed in the first place, so nothing has
// changed.
test.each([
  { quantity: '0.5', displayed: '0.5', now: '0', opens: true },
  { quantity: '0.5', displayed: '0.8', now: '0.6', opens: false },
  { quantity: '0.8', displayed: '0.5', now: '0.3', opens: true },
  { quantity: '0.8', displayed: '0.5', now: '0.6', opens: false },
  { quantity: '0.5', displayed: '0', now: '0', opens: false },
])(
  'detects if selling $quantity would open more than displayed: position was $displayed, is $now, result $opens',
  (order) => {
    const { quantity, displayed, now, opens } = order;
    expect(opensMoreThanDisplayed(sell(quantity, displayed), sell(quantity, now))).toBe(opens);
  },
);

test('closes at most the closable quantity, and requires no margin', () => {
  const positions = { long: { quantity: d('0.5'), closable: d('0.3') }, short: NO_POSITION };
  const close = { action: 'close', price: '60000' } as const;
  const all = plan({ ...close, ratio: 100 }, { positions }, false);
  // Selling to close refers to the long position. Only 0.3 of its 0.5 coins are closable, so 100 %
  // is 300 contracts.
  expect([all.side, all.contracts, all.margin].map(String)).toEqual(['long', '300', '0']);
  // A cost of 900.01 converts to 0.3000033 coins, slightly more than there is to close.
  expect(plan({ ...close, quantity: '900.01' }, { positions }, false).body).toMatchObject({
    open: 'CLOSE',
    side: 'SELL',
    volume: '300',
  });
  // Buying closes a short position, and there is none, so any percentage of it is 0.
  expect(text(plan({ ...close, ratio: 50 }, { positions }, true).contracts)).toBe('0');
  // A percentage of the closable coins needs no price, so a position can be closed at market even
  // before prices are loaded.
  const withoutPrice = { positions, prices: {}, markPrice: null };
  expect(plan({ ...close, type: 'market', ratio: 100 }, withoutPrice, false).body).toMatchObject({
    price: 0,
    volume: '300',
  });
});

// The order is worth 30,000, which falls into the first tier with a keep rate of 0.004. Isolated,
// only its margin of 1500 backs it. Cross, the balance without the reserved margin does, 2000 − 57
// = 1943, so the price is further away from 60,000. Cross long: (30,000 − 1943) / (0.5 × (1 −
// 0.004 − 0.0005)) = 56,367.6.
test.each([
  ['isolated, long', 'isolated', true, '57286.4'],
  ['isolated, short', 'isolated', false, '62686.5'],
  ['cross, long', 'cross', true, '56367.6'],
  ['cross, short', 'cross', false, '63599.8'],
] as const)('forecasts the liquidation price: %s', (_, marginModel, buys, price) => {
  const { liquidation } = plan(
    { type: 'market', quantity: '0.5' },
    { config: { ...config, marginModel }, unit: 'coins', available: d(5000) },
    buys,
  );
  // Cuts the decimals off: the isolated short price is 62,686.567, which would otherwise become
  // 62,686.6.
  expect(liquidation === 'never' ? liquidation : liquidation?.toFixed(1, Decimal.ROUND_DOWN)).toBe(
    price,
  );
});

// The order itself has 16 contracts, so 50 % is 8. The typed 0.0059 coins are 5.9 contracts, cut
// to 5. Targets for the entire position need no volume of their own.
test.each([
  ['a percentage of the order', { ratio: 50 }, { isBatch: 1, tpslVolume: 8 }],
  ['a typed quantity', { quantity: '0.0059' }, { isBatch: 1, tpslVolume: 5 }],
  ['the entire position', { isPart: false }, { isBatch: 0 }],
])('sends targets for %s, but none with a trigger order', (_, fields, members) => {
  const targets = { ...NO_TARGETS, takeProfit: '61000', ...fields };
  const { body } = plan({ price: '60000', quantity: '50', targets });
  expect(body).toMatchObject({ isOto: true, takerProfitTrigger: '61000', ...members });
  expect(
    plan({ price: '60000', quantity: '50', targets, type: 'trigger', triggerPrice: '59000' }).body,
  ).toMatchObject({ isOto: false });
});
