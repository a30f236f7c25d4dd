/*
 * Checks copy trading from the single fill up to the statistics of a lead trader. Fills are
 * replayed in sequence, because the fraction of a contract left over from one fill is passed to
 * the next. Other tests chain functions as their results depend on each other: return on margin
 * feeds the target check, and profit shares are summed before the pending part is taken. Expected
 * values are mostly exact, so they also fix the rounding.
 */
import { describe, expect, it, test } from 'vitest';
import { Decimal } from '../decimal';
import {
  crossMarginRatio,
  isolatedMarginRatio,
  returnOnMargin,
  unrealisedProfit,
} from '../futures';
import {
  cumulativeProfits,
  cumulativeReturns,
  DEFAULT_COPY_RATES,
  drawdownOf,
  expandAllPairs,
  initialAmountRange,
  isInRange,
  leaderShareOf,
  netProfit,
  pairsAfterChange,
  payableShare,
  pendingShare,
  portionToClose,
  portionToOpen,
  reachedTarget,
  stillOfferedPairs,
  totalProfit,
  tradeStatistics,
} from '.';

const decimal = (value: number | string) => new Decimal(value);
const decimals = (...values: number[]) => values.map(decimal);
const texts = (values: readonly Decimal[]) => values.map(String);
const FOLLOWS_NEW = true;

describe('trades of a copy', () => {
  // Replays the lead trader's fills and carries `rest` from one call to the next. With 100 against
  // 10,000, fills of 34, 33 and 33 give 0.34, 0.67 and then 1.00, so only the third opens a
  // contract. Without the carried rest, each would round to 0.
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
    ['opens contracts in proportion to the money of the copy', 1000, 10_000, [100], [10]],
    ['adds up fractions of a contract until one is complete', 100, 10_000, [34, 33, 33], [0, 0, 1]],
    ['adds up three thirds to one contract', 1000, 3000, [1, 1, 1], [0, 0, 1]],
    ['opens no contracts for a copy without money', 0, 10_000, [100], [0]],
    ['opens no contracts if the lead trader has no money', 1000, -5, [100], [0]],
  ])('%s', (_, copy, leader, fills, expected) => {
    expect(opened(copy, leader, fills)).toEqual(expected);
  });

  test.each([
    [15, 100, [50, 50], [7, 8]],
    [15, 100, [25, 25, 25, 25], [3, 4, 4, 4]],
    [1, 3, [1, 1, 1], [0, 0, 1]],
  ])(
    'closes the same fraction of its %i contracts as the lead trader closes of %i',
    (contracts, leaderContracts, fills, expected) => {
      // All three values change after each fill, because the fraction refers to what is open just
      // before it. For 15 against 100, the first 50 gives 7.5, so 7 are closed. Then 8 are left
      // against 50, and the second 50 closes all 8.
      let [own, before, rest] = [decimal(contracts), decimal(leaderContracts), decimal(0)];
      const closed = fills.map((fill) => {
        const portion = portionToClose(own, { closed: decimal(fill), before }, rest);
        own = own.minus(portion.contracts);
        before = before.minus(fill);
        rest = portion.rest;
        return portion.contracts.toNumber();
      });
      expect(closed).toEqual(expected);
    },
  );

  it('replaces "ALL" with the current symbols, and adds later ones only if the user wants that', () => {
    const before = ['BTCUSDT', 'ETHUSDT'];
    // "ALL" is expanded while only two symbols are offered, so SOLUSDT counts as new in the change
    // that follows.
    const followed = expandAllPairs(['ALL'], before);
    const change = { before, offered: [...before, 'SOLUSDT'] };
    expect(pairsAfterChange(followed, change, !FOLLOWS_NEW)).toEqual(before);
    expect(pairsAfterChange(followed, change, FOLLOWS_NEW)).toEqual(change.offered);
    // Symbols that the user has excluded are not added again.
    expect(pairsAfterChange(['BTCUSDT'], change, FOLLOWS_NEW)).toEqual(['BTCUSDT', 'SOLUSDT']);
    // The user has selected as many symbols as the lead trader trades, but not the same ones.
    expect(stillOfferedPairs(['BTCUSDT', 'XRPUSDT'], ['ETHUSDT', 'BTCUSDT'])).toEqual(['BTCUSDT']);
  });

  test.each([
    [61_500, 'takeProfit'],
    [61_499, null],
    [59_701, null],
    [59_700, 'stopLoss'],
  ])(
    'checks whether a 20x long position, opened at 60,000, reaches a target at %i: %s',
    (price, expected) => {
      const long = { side: 'long', quantity: decimal(1), entryPrice: decimal(60_000) } as const;
      // The margin is 60,000 / 20 = 3000. A price of 61,500 gains 1500, which is 50 percent, and
      // 59,700 loses 300, which is 10 percent. Both targets are reached at exactly these values.
      const roi = returnOnMargin(unrealisedProfit(long, decimal(price)), decimal(3000));
      expect(reachedTarget(roi as Decimal, { takeProfit: 50, stopLoss: 10 })).toBe(expected);
      // A target of 0 means that none is set. Otherwise, any gain would reach the take profit.
      expect(reachedTarget(roi as Decimal, { takeProfit: 0, stopLoss: 0 })).toBeNull();
    },
  );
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
])(
  'with profits of %j and a profit share of 10 percent, reserves %j for the lead trader',
  (booked, pending) => {
    // The share of a loss is negative and offsets other shares. Profits of -50 and 80 give parts
    // of -5 and 8 with sums of -5 and 3, so 0 and then 3 are pending. Raising each part to 0
    // before adding would reserve 8 instead.
    const parts = booked.map((amount) => leaderShareOf(decimal(amount), 10));
    expect(cumulativeProfits(parts).map((sum) => pendingShare(sum).toNumber())).toEqual(pending);
  },
);

it('rounds the paid profit share down to six decimals', () => {
  expect(String(payableShare(decimal('2.93850099')))).toBe('2.9385');
  // A negative share is paid as zero, so the lead trader never owes the copy anything here.
  expect(payableShare(decimal(-5)).isZero()).toBe(true);
});

it('calculates total and net profit of a copy', () => {
  const open = { realised: decimal('-0.3'), unrealised: decimal(15), profitShare: decimal(0) };
  expect([totalProfit(open), netProfit(open)].map(String)).toEqual(['14.7', '14.7']);
  const closed = { realised: decimal('29.385'), unrealised: decimal(0) };
  expect(String(netProfit({ ...closed, profitShare: decimal('2.9385') }))).toBe('26.4465');
  // One unknown part makes the whole result null, rather than counting as 0.
  expect(netProfit({ ...closed, profitShare: null })).toBeNull();
});

it('calculates the margin ratio as in futures, with other default rates', () => {
  const long = (quantity: number, entryPrice: number) =>
    ({ side: 'long', quantity: decimal(quantity), entryPrice: decimal(entryPrice) }) as const;
  const rates = { keepRate: decimal('0.004'), maxFeeRate: decimal('0.00075') };
  const marked = { contractId: 1, markPrice: decimal(54_000) };
  // The fall from 60,000 to 54,000 costs 0.1 × 6000 = 600 of the 1000. This position brings its
  // own rates, while the isolated one below uses the copy defaults.
  const cross = { ...long(0.1, 60_000), ...rates, ...marked };
  expect(crossMarginRatio(decimal(1000), [cross])?.toFixed(4)).toBe('0.0545');
  const isolated = { ...long(0.01, 20_000), ...DEFAULT_COPY_RATES, margin: decimal(100) };
  expect(isolatedMarginRatio(isolated, decimal(19_000))?.toFixed(4)).toBe('0.0160');
});

test.each([
  ['10', '99.99', false],
  ['10', '100', true],
  ['150', '100', false],
  ['10', '200000.000001', false],
])(
  'with a minimum of %s at the exchange and 100 for the lead trader, allows an initial amount of %s: %s',
  (min, amount, isAllowed) => {
    // The higher of the two minimums applies, so 100 fails against 150 at the exchange, and 99.99
    // fails against the lead trader's 100.
    const range = initialAmountRange({ min: decimal(min), max: decimal(200_000) }, decimal(100));
    expect(isInRange(decimal(amount), range)).toBe(isAllowed);
  },
);

describe('statistics of a lead trader', () => {
  it('adds up daily profits to curves, in money and in percent', () => {
    const days = decimals(50, -20, 30);
    expect(texts(cumulativeProfits(days))).toEqual(['50', '30', '60']);
    // Each sum is divided by the same 1000, so returns aren't compounded: 50, 30 and 60 become 5,
    // 3 and 6 percent.
    expect(texts(cumulativeReturns(days, decimal(1000)))).toEqual(['5', '3', '6']);
  });

  it('measures the largest fall from a peak, including the start', () => {
    // The values are returns in percent, so the fall is measured on 100 plus the return: from 120
    // to 108 is 12 / 120 = 10 percent, not 12.
    expect(drawdownOf(decimals(0, 20, 8, 14)).toNumber()).toBe(10);
    // The start counts as a peak of 100, so a first value of -10 is already a fall of 10 percent.
    expect(drawdownOf(decimals(-10, 5)).toNumber()).toBe(10);
    expect(drawdownOf([]).toNumber()).toBe(0);
  });

  it('calculates win rate and averages from closed positions', () => {
    const { winRate, averageProfit, averageLoss, profitLossRatio } = tradeStatistics(
      decimals(60, 40, -50),
    );
    // Two wins of three are 66.666… percent, cut to 66.66 rather than rounded up. The ratio
    // compares the sums, 100 / 50 = 2, as the averages of 50 and -50 would give 1.
    expect([winRate, averageProfit, averageLoss, profitLossRatio].map(String)).toEqual([
      ...['66.66', '50', '-50', '2'],
    ]);
    // Without a loss there is nothing to divide by, so the ratio is null.
    expect(tradeStatistics(decimals(5)).profitLossRatio).toBeNull();
  });
});
