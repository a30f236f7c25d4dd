import { describe, expect, it, test } from 'vitest';
import { Decimal } from '../decimal';
import {
  crossMarginRatio,
  isolatedMarginRatio,
  returnOnMargin,
  unrealisedProfit,
} from '../futures';
import {
  COPIED_RATES,
  curveOf,
  drawdownOf,
  isInRange,
  namedPairs,
  netProfit,
  pairsAfterChange,
  payableShare,
  pendingShare,
  portionToClose,
  portionToOpen,
  presentPairs,
  rateCurveOf,
  reachedTarget,
  shareOf,
  startRange,
  totalProfit,
  tradeFigures,
} from '.';

const decimal = (value: number | string) => new Decimal(value);
const decimals = (...values: number[]) => values.map(decimal);
const texts = (values: readonly Decimal[]) => values.map(String);

describe('what a copy trades', () => {
  const opened = (copy: number, leader: number, fills: readonly number[]) => {
    let rest = decimal(0);
    return fills.map((fill) => {
      const portion = portionToOpen(
        decimal(fill),
        { leader: decimal(leader), copy: decimal(copy) },
        rest,
      );
      rest = portion.rest;
      return portion.contracts.toNumber();
    });
  };

  test.each([
    ['in proportion', 1000, 10_000, [100], [10]],
    ['parts of a contract add up', 100, 10_000, [34, 33, 33], [0, 0, 1]],
    ['also where a quotient has no end', 1000, 3000, [1, 1, 1], [0, 0, 1]],
    ['nothing without money of its own', 0, 10_000, [100], [0]],
    ['nothing where he has none', 1000, -5, [100], [0]],
  ])('opens %s', (_, copy, leader, fills, expected) => {
    expect(opened(copy, leader, fills)).toEqual(expected);
  });

  test.each([
    [15, 100, [50, 50], [7, 8]],
    [15, 100, [25, 25, 25, 25], [3, 4, 4, 4]],
    [1, 3, [1, 1, 1], [0, 0, 1]],
  ])('closes the same part of its %i contracts as he of his %i', (held, his, fills, expected) => {
    let [own, before, rest] = [decimal(held), decimal(his), decimal(0)];
    const closed = fills.map((fill) => {
      const portion = portionToClose(own, { closed: decimal(fill), before }, rest);
      own = own.minus(portion.contracts);
      before = before.minus(fill);
      rest = portion.rest;
      return portion.contracts.toNumber();
    });
    expect(closed).toEqual(expected);
  });

  it('keeps "ALL" as the symbols of that time; later ones join by choice', () => {
    const before = ['BTCUSDT', 'ETHUSDT'];
    const followed = namedPairs(['ALL'], before);
    const change = { before, led: [...before, 'SOLUSDT'] };
    expect(pairsAfterChange(followed, change, false)).toEqual(before);
    expect(pairsAfterChange(followed, change, true)).toEqual(change.led);
    // What the copy has left out doesn't come back with it.
    expect(pairsAfterChange(['BTCUSDT'], change, true)).toEqual(['BTCUSDT', 'SOLUSDT']);
    // As many as are led, and yet not all of them.
    expect(presentPairs(['BTCUSDT', 'XRPUSDT'], ['ETHUSDT', 'BTCUSDT'])).toEqual(['BTCUSDT']);
  });

  test.each([
    [61_500, 'takeProfit'],
    [61_499, null],
    [59_701, null],
    [59_700, 'stopLoss'],
  ])('ends a long of 20X at 60,000 by its targets: %i', (price, expected) => {
    const long = { side: 'long', quantity: decimal(1), entryPrice: decimal(60_000) } as const;
    const roi = returnOnMargin(unrealisedProfit(long, decimal(price)), decimal(3000));
    expect(reachedTarget(roi as Decimal, { takeProfit: 50, stopLoss: 10 })).toBe(expected);
    expect(reachedTarget(roi as Decimal, { takeProfit: 0, stopLoss: 0 })).toBeNull();
  });
});

test.each([
  [
    [100, -40, 20],
    [10, 6, 8],
  ],
  [
    [-50, 80],
    [0, 3],
  ],
])('of %j booked at 10 percent, the lead trader has %j pending', (booked, pending) => {
  const parts = booked.map((amount) => shareOf(decimal(amount), 10));
  expect(curveOf(parts).map((sum) => pendingShare(sum).toNumber())).toEqual(pending);
});

it('pays whole millionths of the share', () => {
  expect(String(payableShare(decimal('2.93850099')))).toBe('2.9385');
  expect(payableShare(decimal(-5)).isZero()).toBe(true);
});

it('tells what a copy has brought', () => {
  const open = { realised: decimal('-0.3'), unrealised: decimal(15), profitShare: decimal(0) };
  expect([totalProfit(open), netProfit(open)].map(String)).toEqual(['14.7', '14.7']);
  const closed = { realised: decimal('29.385'), unrealised: decimal(0) };
  expect(String(netProfit({ ...closed, profitShare: decimal('2.9385') }))).toBe('26.4465');
  expect(netProfit({ ...closed, profitShare: null })).toBeNull();
});

it('has a margin ratio like futures, with rates of its own where none are told', () => {
  const long = (quantity: number, entryPrice: number) =>
    ({ side: 'long', quantity: decimal(quantity), entryPrice: decimal(entryPrice) }) as const;
  const rates = { keepRate: decimal('0.004'), maxFeeRate: decimal('0.00075') };
  const marked = { contractId: 1, markPrice: decimal(54_000) };
  const cross = { ...long(0.1, 60_000), ...rates, ...marked };
  expect(crossMarginRatio(decimal(1000), [cross])?.toFixed(4)).toBe('0.0545');
  const isolated = { ...long(0.01, 20_000), ...COPIED_RATES, margin: decimal(100) };
  expect(isolatedMarginRatio(isolated, decimal(19_000))?.toFixed(4)).toBe('0.0160');
});

test.each([
  ['10', '99.99', false],
  ['10', '100', true],
  ['150', '100', false],
  ['10', '200000.000001', false],
])('a copy begins with what exchange and lead trader want: %s, %s', (least, amount, isEnough) => {
  const range = startRange({ least: decimal(least), most: decimal(200_000) }, decimal(100));
  expect(isInRange(decimal(amount), range)).toBe(isEnough);
});

describe('what a lead trader is judged by', () => {
  it('adds up days to curves of profit and rate', () => {
    const days = decimals(50, -20, 30);
    expect(texts(curveOf(days))).toEqual(['50', '30', '60']);
    expect(texts(rateCurveOf(days, decimal(1000)))).toEqual(['5', '3', '6']);
  });

  it('measures the deepest fall from a peak, also from the beginning', () => {
    expect(drawdownOf(decimals(0, 20, 8, 14)).toNumber()).toBe(10);
    expect(drawdownOf(decimals(-10, 5)).toNumber()).toBe(10);
    expect(drawdownOf([]).toNumber()).toBe(0);
  });

  it('counts what closed positions have brought', () => {
    const { winRate, averageProfit, averageLoss, profitLossRatio } = tradeFigures(
      decimals(60, 40, -50),
    );
    expect([winRate, averageProfit, averageLoss, profitLossRatio].map(String)).toEqual([
      ...['66.66', '50', '-50', '2'],
    ]);
    expect(tradeFigures(decimals(5)).profitLossRatio).toBeNull();
  });
});
