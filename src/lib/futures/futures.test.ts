/*
 * Checks the futures calculations against fixed expected figures. A few shared positions around an
 * entry price of 60,000 are built first, and the tables of rows below call the library on them
 * while the module loads, so an exception in one row stops the whole file from running. Each row
 * holds a title, a result and the expected text, and a single parameterised test formats the
 * result and compares it with that text. Funding times and best price orders have their own tests,
 * as their results aren't compared as formatted text.
 */
import { expect, test } from 'vitest';
import { HOUR } from '@/lib/dates';
import { Decimal, decimalSetScale } from '../decimal';
import * as f from '.';

const d = (text: string) => new Decimal(text);

// Names for arguments that are only true or false.
const OPENS_AT_MARKET = true;
const ISOLATED = true;
const BUYS = true;

/**
 * The value is 0.5 × 60,000 = 30,000, so a margin of 1,500 corresponds to a leverage of 20.
 * `maxFeeRate` is left out on purpose of the arithmetic below: the default of 0.00075 then enters
 * the margin ratios and liquidation prices.
 */
const BTC = { quantity: d('0.5'), entryPrice: d('60000'), margin: d('1500'), keepRate: d('0.004') };
const long: f.Holding = { ...BTC, side: 'long' };
const short: f.Holding = { ...BTC, side: 'short' };
/**
 * Quantity is in the quote coin and margin in the base coin: 10,000 / 50,000 = 0.2 coins, held
 * with a margin of 0.02.
 */
const inverse: f.Holding = {
  side: 'long',
  quantity: d('10000'),
  entryPrice: d('50000'),
  margin: d('0.02'),
  keepRate: d('0.004'),
  inverse: true,
};
/**
 * Puts all holdings on one contract with the same mark price. The copies leave the shared
 * positions unchanged for other rows.
 */
const withMarkPrice = (markPrice: string, ...holdings: f.Holding[]) =>
  holdings.map((holding) => ({ ...holding, contractId: 1, markPrice: d(markPrice) }));
/**
 * The short side offsets part of the long one, which leaves a net 0.5 − 0.2 = 0.3 coins long.
 * `mostlyShort` mirrors this with 0.3 coins short.
 */
const mostlyLong = [
  { ...long, quantity: d('0.5') },
  { ...short, quantity: d('0.2'), entryPrice: d('61000') },
];
const mostlyShort = [
  { ...long, quantity: d('0.2') },
  { ...short, quantity: d('0.5'), entryPrice: d('61000') },
];

/**
 * Formats a result with as many decimals as the expected text, truncated. Returns "--" for unknown
 * values.
 */
function formatted(result: f.LiquidationPrice | undefined, expected: string) {
  // Catches null and undefined only. A Decimal of zero is an object and therefore truthy, so a
  // result of 0 is formatted as a number and stays distinct from an unknown one.
  if (!result) return '--';
  if (result === 'never') return result;
  // The expected text sets the precision of the comparison: "57272.0" checks one decimal, and "16"
  // has no fraction, so it checks none. More decimals in a row make it stricter.
  const decimals = expected.split('.')[1]?.length ?? 0;
  // Truncating comes first because `toFixed` alone could round up: 0.13956 must read "0.1395", not
  // "0.1396". `toFixed` then only pads with zeros, as in "57272.0".
  return decimalSetScale(result, decimals).toFixed(decimals);
}

/**
 * Annotating the tables with this tuple keeps the position of each element typed, which the
 * parameters of the test rely on.
 */
type Row = [string, f.LiquidationPrice | undefined, string];

/**
 * Converts typed input at a price of 60,000, a leverage of 20 and 0.001 coins per contract. A cost
 * of 50 buys a value of 50 × 20 = 1,000, or 0.01666 coins, hence 16 whole contracts, the same as
 * typing the value 1,000.
 */
const contracts = (unit: f.AmountUnit, typed: string) =>
  f.coinsToContracts(f.typedToCoins(d(typed), unit, d('60000'), d('20')), d('0.001'));
const max = f.maxOpenableCoins({ available: d('1000'), leverage: d('20'), price: d('60000') });
/**
 * One coin needs 60,000 / 20 = 3,000 of margin plus a fee of 30, so 1,000 / 3,030 gives 0.33003
 * coins. Without the fee it is 0.33333.
 */
const maxWithFee = f.maxOpenableCoins({
  available: d('1000'),
  leverage: d('20'),
  price: d('60000'),
  feeRate: d('0.0005'),
});
/**
 * With a limit of 2, holding 1.5 on the same side leaves 0.5. Holding 1.5 on the opposite side
 * gives 3.5, as 1.5 can be closed before 2 are opened.
 */
const room = (sameSide: string, oppositeSide: string) =>
  f.roomToOpen({
    maxPosition: d('2'),
    sameSide: d(sameSide),
    oppositeSide: d(oppositeSide),
    restingOrders: d('0'),
  });

/**
 * In the row with a price of 60,020, 960 / 60.02 is 15.99 contracts. As the formatting truncates,
 * "16" proves that the function itself rounds to the nearest contract there.
 */
const orders: Row[] = [
  ['the contracts for 0.0165 coins', contracts('coins', '0.0165'), '16'],
  ['the contracts for a cost of 50', contracts('cost', '50'), '16'],
  ['the contracts for a value of 1,000', contracts('value', '1000'), '16'],
  [
    'the volume of a market order that opens a position',
    f.orderVolume(d('16'), OPENS_AT_MARKET, d('0.001'), d('60000')),
    '960',
  ],
  [
    'the volume of any other order',
    f.orderVolume(d('16'), !OPENS_AT_MARKET, d('0.001'), d('60000')),
    '16',
  ],
  [
    'the contracts that the exchange derives from a value',
    f.contractsOfValue(d('960'), d('0.001'), d('60020')),
    '16',
  ],
  ['the coins of a filled market order', f.coinsOfMarketOrder(d('960'), d('60000')), '0.016'],
  [
    'the coins of an open trigger order at market price',
    f.coinsOfMarketOrder(d('960'), d('0'), d('64000')),
    '0.015',
  ],
  ['no coins for a market order without a price', f.coinsOfMarketOrder(d('960'), d('0')), '--'],
  ['the margin of an order', f.marginOf(d('960'), d('20')), '48'],
  ['the fee of an order', f.feeOf(d('960'), d('0.0005')), '0.48'],
  ['the maximum number of contracts', f.coinsToContracts(max, d('0.001')), '333'],
  [
    'the margin of the maximum number of contracts',
    f.marginOf(d('0.333').times(60000), d('20')),
    '999',
  ],
  ['the maximum number of contracts with a fee', f.coinsToContracts(maxWithFee, d('0.001')), '330'],
  [
    'no maximum without a price',
    f.maxOpenableCoins({ available: d('1'), leverage: d('20'), price: d('0') }),
    '--',
  ],
  ['the coins that can be added to the side of an open position', room('1.5', '0'), '0.5'],
  ['the coins that can be opened on the opposite side', room('0', '1.5'), '3.5'],
  [
    'the part of a larger opposite order that closes the position',
    f.splitOneWayOrder(d('0.8'), d('0.5')).closes,
    '0.5',
  ],
  [
    'the part of a larger opposite order that opens a new position',
    f.splitOneWayOrder(d('0.8'), d('0.5')).opens,
    '0.3',
  ],
];

const profit = (holding: f.Holding, price: string) => f.unrealisedProfit(holding, d(price));
const returnOf = (holding: f.Holding, price: string) =>
  f.returnOnMargin(profit(holding, price), holding.margin);

/**
 * The closed return adds the fee back: (29.4 + 0.6) / (0.1 × 3,000 / 10) = 1. The isolated long
 * ratio at 58,800 is the maintenance margin of 117.6 divided by what is left of the margin after
 * the loss and the fee, 1,500 − 600 − 22.05 = 877.95.
 */
const positions: Row[] = [
  ['the profit of a long position', profit(long, '61200'), '600'],
  ['the return of a long position', returnOf(long, '61200'), '0.4'],
  ['the profit of a short position', profit(short, '61200'), '-600'],
  ['the return of a short position', returnOf(short, '61200'), '-0.4'],
  ['the return after margin was added', returnOf({ ...long, margin: d('2000') }, '61200'), '0.3'],
  ['no return without margin', returnOf({ ...long, margin: d('0') }, '61200'), '--'],
  ['no profit without a price', f.unrealisedProfit(long, null), '--'],
  ['the value of a position in the quote coin', f.positionValue(long, d('61200')), '30600'],
  [
    'the return of a closed position',
    f.closedReturn({
      realisedProfit: d('29.4'),
      quantity: d('0.1'),
      entryPrice: d('3000'),
      leverage: d('10'),
      tradeFee: d('-0.6'),
    }),
    '1',
  ],
  [
    'the margin ratio of an isolated long position',
    f.isolatedMarginRatio(long, d('58800')),
    '0.1339',
  ],
  [
    'the margin ratio of an isolated short position',
    f.isolatedMarginRatio(short, d('61200')),
    '0.1395',
  ],
  [
    'the margin ratio of cross positions',
    f.crossMarginRatio(d('2000'), withMarkPrice('58800', ...mostlyLong)),
    '0.0901',
  ],
  [
    'the margin ratio of a position that has lost its margin',
    f.isolatedMarginRatio(long, d('57000')),
    '0.9999',
  ],
  ['the profit of an inverse long position', profit(inverse, '55000'), '0.01818181'],
  ['the return of an inverse long position', returnOf(inverse, '55000'), '0.909'],
  ['the size of an inverse long position', f.positionSize(inverse, d('50000')), '0.2'],
];

const planned = (side: f.Side): f.PlannedPosition => ({
  side,
  quantity: d('0.5'),
  price: d('60000'),
  keepRate: d('0.004'),
  feeRate: d('0.0005'),
});
/**
 * Upper bounds in ascending order. A value of 60,000 exceeds the first bound, so the second tier
 * applies.
 */
const tiers = [
  { maxValue: d('50000'), keepRate: d('0.004') },
  { maxValue: d('250000'), keepRate: d('0.005') },
];

/**
 * The isolated long price solves 1,500 + 0.5 × (p − 60,000) = 0.5 × p × (0.004 + 0.00075), so p =
 * 57,000 / 0.99525 = 57,272.04. The isolated forecast matches 57,000 / (1 − 0.004 − 2 × 0.0005)
 * instead. A single cross position with a balance of 2,000 must agree with an isolated one whose
 * margin is 2,000.
 */
const liquidations: Row[] = [
  [
    'the liquidation price of an isolated long position',
    f.isolatedLiquidationPrice(long),
    '57272.0',
  ],
  [
    'the liquidation price of an isolated short position',
    f.isolatedLiquidationPrice(short),
    '62702.1',
  ],
  [
    'the liquidation price of an isolated long position with 500 of added margin',
    f.isolatedLiquidationPrice({ ...long, margin: d('2000') }),
    '56267.2',
  ],
  [
    'the liquidation price of cross positions that are mostly long',
    f.crossLiquidationPrice(d('2000'), mostlyLong),
    '53203.1',
  ],
  [
    'the liquidation price of cross positions that are mostly short',
    f.crossLiquidationPrice(d('2000'), mostlyShort),
    '67651.1',
  ],
  [
    'the liquidation price of a single cross position',
    f.crossLiquidationPrice(d('2000'), [long]),
    '56267.2',
  ],
  [
    'no liquidation price if the margin covers every fall of the price',
    f.crossLiquidationPrice(d('30000'), [long]),
    'never',
  ],
  [
    'the liquidation price of an inverse long position',
    f.isolatedLiquidationPrice(inverse),
    '45670.4',
  ],
  [
    'the expected liquidation price of a planned isolated long position',
    f.forecastIsolatedLiquidation(planned('long'), d('1500')),
    '57286.4',
  ],
  [
    'the expected liquidation price of a planned isolated short position',
    f.forecastIsolatedLiquidation(planned('short'), d('1500')),
    '62686.5',
  ],
  [
    'the expected liquidation price of a planned cross long position',
    f.forecastCrossLiquidation(planned('long'), d('2000'), d('57')),
    '56367.6',
  ],
  [
    'the expected liquidation price of a planned cross short position',
    f.forecastCrossLiquidation(planned('short'), d('2000'), d('57')),
    '63599.8',
  ],
  [
    'no expected liquidation price too close to the mark price',
    f.hideUnrealisticForecast(d('59500'), d('60000'), 'long'),
    '--',
  ],
  [
    'no expected liquidation price too far from the mark price',
    f.hideUnrealisticForecast(d('29000'), d('60000'), 'long'),
    '--',
  ],
  [
    'no expected liquidation price on the wrong side of the mark price',
    f.hideUnrealisticForecast(d('57000'), d('60000'), 'short'),
    '--',
  ],
  [
    'an expected liquidation price at a realistic distance',
    f.hideUnrealisticForecast(d('57000'), d('60000'), 'long'),
    '57000',
  ],
  [
    'the maintenance rate of the tier that contains 60,000',
    f.keepRateOfTier(tiers, d('60000')),
    '0.005',
  ],
  [
    'the maintenance rate of a last tier without a maximum',
    f.keepRateOfTier([...tiers, { maxValue: null, keepRate: d('0.01') }], d('300000')),
    '0.01',
  ],
  ['no maintenance rate without tiers', f.keepRateOfTier([], d('60000')), '--'],
];

/**
 * Defaults for the estimates; rows override the price or `isolated` by spreading.
 */
const CLOSE = { price: d('61200'), feeRate: d('0.0005'), isolated: true };
const closed = f.closingProfit(long, d('0.2'), d('61200'), ISOLATED);
/**
 * At 50,000 the loss of 5,000 is capped at the margin of 1,500, and the cap applies again after
 * the fee, so the net stays −1,500. For the targets, 0.2 of 0.5 coins carries 600 of the margin,
 * so a return of 0.5 means a profit of 300, or 1,500 per coin.
 */
const closing: Row[] = [
  ['the profit of closing a part of a position', closed, '240'],
  [
    'the net profit of closing a part of an isolated position',
    f.closingEstimate(long, d('0.2'), CLOSE).net,
    '233.88',
  ],
  [
    'no fee on top of a margin that is lost completely',
    f.closingEstimate(long, d('0.5'), { ...CLOSE, price: d('50000') }).net,
    '-1500',
  ],
  [
    'the net profit of closing a part of a cross position without knowing its margin',
    f.closingEstimate({ ...long, margin: null }, d('0.2'), { ...CLOSE, isolated: false }).net,
    '233.88',
  ],
  ['the fee of closing a part of a position', f.feeOf(d('0.2').times(61200), d('0.0005')), '6.12'],
  [
    'the loss of an isolated position, which cannot exceed its margin',
    f.closingProfit(long, d('0.5'), d('50000'), ISOLATED),
    '-1500',
  ],
  [
    'the loss of a cross position, which can exceed its margin',
    f.closingProfit(long, d('0.5'), d('50000'), !ISOLATED),
    '-5000',
  ],
  [
    'the realised profit after fees and funding',
    f.realisedProfit({ closeProfit: d('240'), tradeFee: d('-12.12'), capitalFee: d('-1.5') }),
    '226.38',
  ],
  ['the funding payment of a long position', f.fundingPayment(long, d('60000'), d('0.0001')), '-3'],
  [
    'the funding payment of a short position',
    f.fundingPayment(short, d('60000'), d('0.0001')),
    '3',
  ],
  ['the target price for a profit', f.priceForProfit(long, d('0.2'), d('120')), '60600'],
  ['the target return for a profit', f.returnForProfit(long, d('0.2'), d('120')), '0.2'],
  [
    'the target price for a return',
    f.priceForProfit(long, d('0.2'), f.profitForReturn(long, d('0.2'), d('0.5'))),
    '61500',
  ],
];

const account = {
  walletBalance: d('5000'),
  isolatedMargin: d('1500'),
  crossMargin: d('600'),
  crossProfit: d('-100'),
  frozen: d('48'),
};
/**
 * A `bonusRatio` of 0 counts as not set, so the share comes from `percentage`: 50 / 100 = 0.5.
 */
const half = f.bonusShare({ isTradingBonus: false, bonusRatio: d('0'), percentage: d('50') });
/**
 * The bonus pays its half of the fee first, 1 of 10. The remaining 9 is less than half the margin,
 * 15, so own funds pay 30 − 9 = 21.
 */
const paid = f.splitWithBonus(d('30'), d('2'), half, d('10'));
/**
 * The available balance is 5,000 − 1,500 − 100 − 600 − 48 = 2,752. A cross profit of 9 adds
 * nothing, which gives 2,852. The removable margin at 59,600 is 2,000 − 200 of loss − 1,490 still
 * needed = 310.
 */
const accounts: Row[] = [
  ['the available balance with a loss in cross positions', f.availableForOpen(account), '2752'],
  [
    'the available balance with a profit in cross positions',
    f.availableForOpen({ ...account, crossProfit: d('9') }),
    '2852',
  ],
  [
    'the margin that can be removed from a position',
    f.removableMargin({ ...long, margin: d('2000') }, d('59600'), d('20')),
    '310',
  ],
  [
    'the share that a bonus pays if the user has to pay 80 percent',
    f.bonusShare({ isTradingBonus: false, realMarginRatio: d('80') }),
    '0.2',
  ],
  [
    'no bonus share if no percentage is set',
    f.bonusShare({ isTradingBonus: false, realMarginRatio: d('0') }),
    '0',
  ],
  [
    'the maximum margin if a bonus pays half of it',
    f.maxWithBonus(d('100'), d('300'), half),
    '200',
  ],
  ['the maximum margin with a small bonus', f.maxWithBonus(d('100'), d('10'), d('0.2')), '110'],
  ['the part of a margin that the bonus pays', paid.byBonus, '9'],
  ['the part of a margin that own money pays', paid.own, '21'],
];

test.each([...orders, ...positions, ...liquidations, ...closing, ...accounts])(
  'calculates %s',
  (_name, result, expected) => expect(formatted(result, expected)).toBe(expected),
);

// A time that falls exactly on a funding counts as past, so 16:00 leads to midnight and 04:00 to
// the next day. An interval of 0 has no next funding.
test.each([
  [8, 24, '03:00', 5],
  [0, 8, '07:59', 1 / 60],
  [0, 8, '16:00', 8],
  [4, 24, '04:00', 24],
  [0, 0, '04:00', null],
])(
  'with funding from %s:00 UTC every %s hours, at %s the next one is %s hours away',
  (start, every, time, hours) => {
    // The Z makes the time UTC, as `startHour` is, so the result doesn't depend on the time zone
    // of the machine.
    const now = Date.parse(`2025-03-01T${time}:00Z`);
    const due = f.nextFundingTime(start, every, now);
    // Passes null through unchanged, so that the row without an interval can expect null instead
    // of a number of hours.
    expect(due && (due - now) / HOUR).toBe(hours);
  },
);

test('uses the price on the opposite side of the order book for a best price order', () => {
  const prices = { bestAsk: d('61'), bestBid: d('60') };
  // `toBe` compares identity, so the very Decimal from `prices` must come back, not an equal copy.
  expect(f.orderPrice('best', BUYS, prices)).toBe(prices.bestAsk);
  expect(f.orderPrice('best', !BUYS, prices)).toBe(prices.bestBid);
});
