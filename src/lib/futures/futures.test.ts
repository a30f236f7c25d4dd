import { expect, test } from 'vitest';
import { HOUR } from '@/lib/dates';
import { Decimal, decimalSetScale } from '../decimal';
import * as f from '.';

const d = (text: string) => new Decimal(text);
const BTC = { quantity: d('0.5'), entryPrice: d('60000'), margin: d('1500'), keepRate: d('0.004') };
const long: f.Holding = { ...BTC, side: 'long' };
const short: f.Holding = { ...BTC, side: 'short' };
const inverse: f.Holding = {
  side: 'long',
  quantity: d('10000'),
  entryPrice: d('50000'),
  margin: d('0.02'),
  keepRate: d('0.004'),
  inverse: true,
};
const at = (markPrice: string, ...holdings: f.Holding[]) =>
  holdings.map((holding) => ({ ...holding, contractId: 1, markPrice: d(markPrice) }));
const pair = [
  { ...long, quantity: d('0.5') },
  { ...short, quantity: d('0.2'), entryPrice: d('61000') },
];
const otherPair = [
  { ...long, quantity: d('0.2') },
  { ...short, quantity: d('0.5'), entryPrice: d('61000') },
];

/** Cut to as many decimals as the expected text has; "--" for what can't be told. */
function shown(figure: f.LiquidationPrice | undefined, expected: string) {
  if (!figure) return '--';
  if (figure === 'never') return figure;
  const decimals = expected.split('.')[1]?.length ?? 0;
  return decimalSetScale(figure, decimals).toFixed(decimals);
}

type Row = [string, f.LiquidationPrice | undefined, string];

const contracts = (unit: f.EntryUnit, typed: string) =>
  f.contractsIn(f.typedCoins(d(typed), unit, d('60000'), d('20')), d('0.001'));
const most = f.mostToOpen({ available: d('1000'), leverage: d('20'), price: d('60000') });
const mostWithFee = f.mostToOpen({
  available: d('1000'),
  leverage: d('20'),
  price: d('60000'),
  feeRate: d('0.0005'),
});
const room = (thisSide: string, otherSide: string) =>
  f.roomToOpen({
    ceiling: d('2'),
    thisSide: d(thisSide),
    otherSide: d(otherSide),
    restingOrders: d('0'),
  });

const orders: Row[] = [
  ['contracts of 0.0165 coins', contracts('coins', '0.0165'), '16'],
  ['contracts of 50 cost', contracts('cost', '50'), '16'],
  ['contracts of 1,000 value', contracts('value', '1000'), '16'],
  [
    'volume of an opening order at market',
    f.orderVolume(d('16'), true, d('0.001'), d('60000')),
    '960',
  ],
  ['volume of any other order', f.orderVolume(d('16'), false, d('0.001'), d('60000')), '16'],
  [
    'contracts that the exchange makes of a value',
    f.contractsOfValue(d('960'), d('0.001'), d('60020')),
    '16',
  ],
  ['coins of a filled order at market', f.coinsOfMarketOrder(d('960'), d('60000')), '0.016'],
  [
    'coins of a waiting trigger order at market',
    f.coinsOfMarketOrder(d('960'), d('0'), d('64000')),
    '0.015',
  ],
  ['coins of an order at market without a price', f.coinsOfMarketOrder(d('960'), d('0')), '--'],
  ['margin', f.marginOf(d('960'), d('20')), '48'],
  ['fee', f.feeOf(d('960'), d('0.0005')), '0.48'],
  ['most to open', f.contractsIn(most, d('0.001')), '333'],
  ['its margin', f.marginOf(d('0.333').times(60000), d('20')), '999'],
  ['most to open with the fee', f.contractsIn(mostWithFee, d('0.001')), '330'],
  [
    'most to open without a price',
    f.mostToOpen({ available: d('1'), leverage: d('20'), price: d('0') }),
    '--',
  ],
  ['room of the side that is held', room('1.5', '0'), '0.5'],
  ['room of the other side', room('0', '1.5'), '3.5'],
  ['closed by a larger opposite order', f.splitAgainst(d('0.8'), d('0.5')).closes, '0.5'],
  ['opened by it', f.splitAgainst(d('0.8'), d('0.5')).opens, '0.3'],
];

const profit = (holding: f.Holding, price: string) => f.unrealisedProfit(holding, d(price));
const returned = (holding: f.Holding, price: string) =>
  f.returnOnMargin(profit(holding, price), holding.margin);

const positions: Row[] = [
  ['profit of a long', profit(long, '61200'), '600'],
  ['return of a long', returned(long, '61200'), '0.4'],
  ['profit of a short', profit(short, '61200'), '-600'],
  ['return of a short', returned(short, '61200'), '-0.4'],
  ['return with margin added', returned({ ...long, margin: d('2000') }, '61200'), '0.3'],
  ['return without margin', returned({ ...long, margin: d('0') }, '61200'), '--'],
  ['profit without a price', f.unrealisedProfit(long, null), '--'],
  ['size in the quote coin', f.positionValue(long, d('61200')), '30600'],
  [
    'return of a closed position',
    f.closedReturn({
      realisedProfit: d('29.4'),
      quantity: d('0.1'),
      entryPrice: d('3000'),
      leverage: d('10'),
      tradeFee: d('-0.6'),
    }),
    '1',
  ],
  ['ratio of an isolated long', f.isolatedMarginRatio(long, d('58800')), '0.1339'],
  ['ratio of an isolated short', f.isolatedMarginRatio(short, d('61200')), '0.1395'],
  ['ratio of cross positions', f.crossMarginRatio(d('2000'), at('58800', ...pair)), '0.0901'],
  ['ratio with nothing left', f.isolatedMarginRatio(long, d('57000')), '0.9999'],
  ['profit of an inverse long', profit(inverse, '55000'), '0.01818181'],
  ['return of an inverse long', returned(inverse, '55000'), '0.909'],
  ['size of an inverse long', f.positionSize(inverse, d('50000')), '0.2'],
];

const planned = (side: f.Side): f.PlannedPosition => ({
  side,
  quantity: d('0.5'),
  price: d('60000'),
  keepRate: d('0.004'),
  feeRate: d('0.0005'),
});
const tiers = [
  { maxValue: d('50000'), keepRate: d('0.004') },
  { maxValue: d('250000'), keepRate: d('0.005') },
];

const liquidations: Row[] = [
  ['isolated long', f.isolatedLiquidationPrice(long), '57272.0'],
  ['isolated short', f.isolatedLiquidationPrice(short), '62702.1'],
  [
    'isolated long with 500 added',
    f.isolatedLiquidationPrice({ ...long, margin: d('2000') }),
    '56267.2',
  ],
  ['cross, more long', f.crossLiquidationPrice(d('2000'), pair), '53203.1'],
  ['cross, more short', f.crossLiquidationPrice(d('2000'), otherPair), '67651.1'],
  ['cross, long alone', f.crossLiquidationPrice(d('2000'), [long]), '56267.2'],
  ['margin that covers every fall', f.crossLiquidationPrice(d('30000'), [long]), 'never'],
  ['inverse long', f.isolatedLiquidationPrice(inverse), '45670.4'],
  ['forecast, isolated long', f.forecastIsolated(planned('long'), d('1500')), '57286.4'],
  ['forecast, isolated short', f.forecastIsolated(planned('short'), d('1500')), '62686.5'],
  ['forecast, cross long', f.forecastCross(planned('long'), d('2000'), d('57')), '56367.6'],
  ['forecast, cross short', f.forecastCross(planned('short'), d('2000'), d('57')), '63599.8'],
  ['forecast too near', f.believableForecast(d('59500'), d('60000'), 'long'), '--'],
  ['forecast too far', f.believableForecast(d('29000'), d('60000'), 'long'), '--'],
  ['forecast on the wrong side', f.believableForecast(d('57000'), d('60000'), 'short'), '--'],
  ['forecast in reach', f.believableForecast(d('57000'), d('60000'), 'long'), '57000'],
  ['rate of the tier that holds 60,000', f.keepRateOfTier(tiers, d('60000')), '0.005'],
  [
    'rate of a last tier without an end',
    f.keepRateOfTier([...tiers, { maxValue: null, keepRate: d('0.01') }], d('300000')),
    '0.01',
  ],
  ['rate without tiers', f.keepRateOfTier([], d('60000')), '--'],
];

const CLOSE = { price: d('61200'), feeRate: d('0.0005'), isolated: true };
const closed = f.closingProfit(long, d('0.2'), d('61200'), true);
const closing: Row[] = [
  ['profit of a part', closed, '240'],
  ['what closing leaves', f.closingEstimate(long, d('0.2'), CLOSE).net, '233.88'],
  [
    'a lost margin pays no fee',
    f.closingEstimate(long, d('0.5'), { ...CLOSE, price: d('50000') }).net,
    '-1500',
  ],
  [
    'what closing a cross position leaves, whatever its margin',
    f.closingEstimate({ ...long, margin: null }, d('0.2'), { ...CLOSE, isolated: false }).net,
    '233.88',
  ],
  ['its fee', f.feeOf(d('0.2').times(61200), d('0.0005')), '6.12'],
  ['isolated loss at most', f.closingProfit(long, d('0.5'), d('50000'), true), '-1500'],
  ['cross loss', f.closingProfit(long, d('0.5'), d('50000'), false), '-5000'],
  [
    'realised',
    f.realisedProfit({ closeProfit: d('240'), tradeFee: d('-12.12'), capitalFee: d('-1.5') }),
    '226.38',
  ],
  ['funding of a long', f.fundingPayment(long, d('60000'), d('0.0001')), '-3'],
  ['funding of a short', f.fundingPayment(short, d('60000'), d('0.0001')), '3'],
  ['target price of a profit', f.targetPrice(long, d('0.2'), d('120')), '60600'],
  ['target return of a profit', f.targetReturn(long, d('0.2'), d('120')), '0.2'],
  [
    'target price of a return',
    f.targetPrice(long, d('0.2'), f.profitOfReturn(long, d('0.2'), d('0.5'))),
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
const half = f.bonusShare({ trading: false, bonusRatio: d('0'), percentage: d('50') });
const paid = f.splitWithBonus(d('30'), d('2'), half, d('10'));
const money: Row[] = [
  ['available with a cross loss', f.availableForOpen(account), '2752'],
  ['available with a cross gain', f.availableForOpen({ ...account, crossProfit: d('9') }), '2852'],
  [
    'margin to take out',
    f.removableMargin({ ...long, margin: d('2000') }, d('59600'), d('20')),
    '310',
  ],
  ['share from the own part', f.bonusShare({ trading: false, realMarginRatio: d('80') }), '0.2'],
  ['no own part', f.bonusShare({ trading: false, realMarginRatio: d('0') }), '0'],
  ['most with half a bonus', f.mostWithBonus(d('100'), d('300'), half), '200'],
  ['most with a small bonus', f.mostWithBonus(d('100'), d('10'), d('0.2')), '110'],
  ['paid by the bonus', paid.byBonus, '9'],
  ['paid by own money', paid.own, '21'],
];

test.each([...orders, ...positions, ...liquidations, ...closing, ...money])(
  '%s',
  (_name, figure, expected) => expect(shown(figure, expected)).toBe(expected),
);

test.each([
  [8, 24, '03:00', 5],
  [0, 8, '07:59', 1 / 60],
  [0, 8, '16:00', 8],
  [4, 24, '04:00', 24],
  [0, 0, '04:00', null],
])('funding from %s every %s hours: at %s it is %s hours away', (start, every, time, hours) => {
  const now = Date.parse(`2025-03-01T${time}:00Z`);
  const due = f.nextFundingTime(start, every, now);
  expect(due && (due - now) / HOUR).toBe(hours);
});

test('a best price order takes the other side of the book', () => {
  const prices = { bestAsk: d('61'), bestBid: d('60') };
  expect(f.orderPrice('best', true, prices)).toBe(prices.bestAsk);
  expect(f.orderPrice('best', false, prices)).toBe(prices.bestBid);
});
