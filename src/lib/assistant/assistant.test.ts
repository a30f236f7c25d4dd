/*
 * Checks how advice from the assistant becomes an order: raw values go through the readers into a
 * plan, and the plan becomes prices and whole contracts. The later groups cover resizing
 * positions, the margin that a lower leverage takes, and the size of a trade for a given risk.
 * Results are mostly compared as text, where an unknown value differs from zero. The cases share
 * only constants, so they can run in any order.
 */
import { describe, expect, test } from 'vitest';
import { Decimal } from '../decimal';
import {
  type AdvisedContract,
  calculateAdvisedOrder,
  calculateTradeSize,
  changeLeverageOfSide,
  contractsOfPosition,
  contractsToAdd,
  contractsToReduce,
  equityShareOf,
  exceedsAvailableMargin,
  hasAdvisedSize,
  isOrderable,
  liquidationDistance,
  readDecimal,
  readFraction,
  readSide,
  readTradePlan,
  riskPercent,
  roundContractPrice,
} from '.';

const number = (value: string | number) => new Decimal(value);
/**
 * Null becomes '--', so a case can tell an unknown amount from '0' contracts.
 */
const textOf = (figure: Decimal | null) => figure?.toString() ?? '--';
/**
 * One coin is 1,000 contracts here, and prices keep one decimal.
 */
const BTC: AdvisedContract = { multiplier: number('0.001'), priceDecimals: 1 };

describe("reading the assistant's advice", () => {
  test.each([
    ['Buy', 'long'],
    ['LONG', 'long'],
    ['sell', 'short'],
    ['short', 'short'],
    ['up', null],
    ['', null],
    [undefined, null],
    [1, null],
  ])('reads %j as the side %s', (value, side) => expect(readSide(value)).toBe(side));

  // Commas only count between groups of three digits. A decimal comma must give null: '61234,5'
  // would otherwise be read as 612345, ten times the price.
  test.each([
    ['80,000.00', '80000'],
    ['1,234,567', '1234567'],
    ['61234,5', '--'],
    ['61,23', '--'],
    ['0,005', '--'],
    ['about 80k', '--'],
  ])('reads the number %j as %s', (value, figure) =>
    expect(textOf(readDecimal(value))).toBe(figure),
  );

  // 1 is the whole position, not 1 percent; percent starts above it, so 25 gives 0.25. Above 100
  // there is nothing sensible to reduce, so the result is null.
  test.each([
    [0.25, '0.25'],
    [25, '0.25'],
    ['30.5', '0.305'],
    [1, '1'],
    [100, '1'],
    [130, '--'],
    [0, '--'],
    [-5, '--'],
    ['much', '--'],
  ])('reads %j as the fraction %s of a position', (value, fraction) =>
    expect(textOf(readFraction(value))).toBe(fraction),
  );

  // A price that rounds to 0, such as 0.04 at one decimal, becomes null instead of an order price
  // of 0.
  test.each([
    ['61234.56', 1, '61234.6'],
    ['0.1234', 4, '0.1234'],
    ['0.04', 1, '--'],
    ['0.04', undefined, '0.04'],
  ])('rounds the price %s to %s decimals: %s', (price, priceDecimals, expected) =>
    expect(textOf(roundContractPrice(number(price), { ...BTC, priceDecimals }))).toBe(expected),
  );
});

describe('a trading plan', () => {
  // Runs reading and calculating together. Only the price and the contracts become text; the stop
  // loss and take profit stay decimals.
  const order = (plan: object, contract = BTC) => {
    const { price, contracts, ...rest } = calculateAdvisedOrder(readTradePlan(plan), contract);
    return { price: textOf(price), contracts: textOf(contracts), ...rest };
  };

  // Parts of a contract are dropped: 0.0165 coins are 16.5 contracts, so 16. A size below one
  // contract gives '0', while a sent 0 counts as unknown and gives '--'.
  test.each<[string, object, string]>([
    ['a margin', { suggested_position_value: 100 }, '500'],
    ['a number of coins', { suggested_position_size: 0.5 }, '500'],
    [
      'the margin if it also has a number of coins',
      { suggested_position_value: 100, suggested_position_size: 9 },
      '500',
    ],
    [
      'a number of coins with a fraction of a contract',
      { suggested_position_size: '0.0165' },
      '16',
    ],
    ['a number of coins below one contract', { suggested_position_size: '0.0009' }, '0'],
    ['zeros', { suggested_position_value: 0, suggested_position_size: 0 }, '--'],
    ['no size', {}, '--'],
  ])('calculates its contracts from %s', (_, size, contracts) => {
    // A margin of 100 at leverage 10 buys for 1,000, which is 0.5 coins at 2,000, or 500
    // contracts.
    const plan = { entry_price: 2000, leverageLevel: 10, ...size };
    expect(order(plan).contracts).toBe(contracts);
  });

  // An entry price of 0 is read as null, so the lower end of the range takes over, then the upper
  // end.
  test.each([
    [{ entry_price: 0, entry_min: 10, entry_max: 12 }, '10'],
    [{ entry_max: '12.04' }, '12'],
    [{ entry_price: 0 }, '--'],
  ])('%j has the entry price %s', (plan, price) => expect(order(plan).price).toBe(price));

  // Only a leverage that wasn't sent falls back to 1. '20x' was sent but can't be read, so it
  // stays null.
  test.each([
    [{}, 1],
    [{ leverageLevel: 0, leverage_level: 7 }, 7],
    [{ leverageLevel: '20' }, 20],
    [{ leverageLevel: '20x' }, null],
  ])('%j has the leverage %s', (plan, leverage) => expect(order(plan).leverage).toBe(leverage));

  // A margin can't be turned into coins without a price, but the other two prices are rounded
  // independently of it.
  test('has no contracts without a price, but keeps its stop loss and take profit', () => {
    const plan = { suggested_position_value: 100, stop_loss: 59000.04, take_profit: '62,500' };
    const { contracts, stopLoss, takeProfit } = order(plan);
    expect([contracts, textOf(stopLoss), textOf(takeProfit)]).toEqual(['--', '59000', '62500']);
  });

  // 0, empty text and null count as not sent. An unreadable `take_profit_1` garbles the plan even
  // though `take_profit` could replace it, whereas `r_value` isn't needed for the order and
  // doesn't.
  test.each([
    [{}, false],
    [{ stop_loss: 0, take_profit: '', leverageLevel: null }, false],
    [{ stop_loss: '80,000.00' }, false],
    [{ stop_loss: 'about 80k' }, true],
    [{ take_profit_1: '62500,5', take_profit: 62_500 }, true],
    [{ leverageLevel: '20x' }, true],
    [{ r_value: 'high' }, false],
  ])("%j has order values that can't be read: %s", (plan, expected) =>
    expect(readTradePlan(plan).isGarbled).toBe(expected),
  );
});

describe('rebalancing', () => {
  test('rounds a position to the nearest whole number of contracts', () => {
    // The value is 499.9998 contracts; rounding down would lose one.
    expect(textOf(contractsOfPosition(number('29999.99'), number(60_000), BTC))).toBe('500');
    expect(textOf(contractsOfPosition(null, number(60_000), BTC))).toBe('--');
  });

  // The upper limit lies between 62 and 63 contracts of difference, which fits 1 percent of 6,224
  // (62.24).
  test.each([
    [3112, false],
    [6200, true],
    [6286, true],
    [6287, false],
  ])('advice for 6,224 contracts still applies when there are %i: %s', (now, expected) =>
    expect(hasAdvisedSize(number(now), number(6224))).toBe(expected),
  );

  // 30.5 percent of 500 is 152.5, rounded down to 152. An unreadable fraction passes through as
  // null.
  test.each([
    [30.5, '152'],
    [0.305, '152'],
    [100, '500'],
    [130, '--'],
  ])('reduces 500 contracts by %s: %s', (fraction, contracts) =>
    expect(textOf(contractsToReduce(number(500), readFraction(fraction)))).toBe(contracts),
  );

  test('rounds additions down to whole contracts, and does not order less than one', () => {
    expect(textOf(contractsToAdd(number('0.0165'), BTC))).toBe('16');
    expect(isOrderable(contractsToAdd(number('0.0009'), BTC))).toBe(false);
    expect(isOrderable(null)).toBe(false);
  });

  test('changes the leverage of one side only', () => {
    expect(changeLeverageOfSide({ long: 20, short: 10 }, 'long', 5)).toEqual({
      long: 5,
      short: 10,
    });
  });
});

// The position is worth 31,520 and needs 3,152 at leverage 10, so 1,576 more than it has. The
// order takes 675, which makes 2,251 in all; having exactly that is enough. With a margin of 3,152
// already there, only the 675 remains.
test.each([
  [1580, {}, true],
  [2251, {}, false],
  [1580, { margin: number(3152) }, false],
  [null, {}, null],
  [1580, { margin: null }, null],
])(
  'with %j available and the changes %j, halving the leverage needs more margin than there is: %s',
  (available, changes, expected) => {
    const position = {
      side: 'long',
      quantity: number('0.5'),
      entryPrice: number(63_040),
      margin: number(1576),
      ...changes,
    } as const;
    const order = { value: number(6750), leverage: 10, positions: [position] };
    expect(
      exceedsAvailableMargin({
        ...order,
        available: available === null ? null : number(available),
      }),
    ).toBe(expected);
  },
);

describe('the size of an advised trade', () => {
  // The risk is 2 percent of 10,000, so 200. At a distance of 1,000 to the stop loss that allows
  // 0.2 coins, or 200 contracts, with a margin of 12,000 / 10 = 1,200.
  const trade = {
    equity: number(10_000),
    risk: number('0.02'),
    price: number(60_000),
    stopLoss: number(59_000),
    takeProfit: number(62_500),
    leverage: 10,
    leverageLimit: 0,
    available: number(10_000),
    multiplier: number('0.001'),
  };
  // If there is no advice, each entry becomes 'undefined', so the comparison fails instead of the
  // destructuring.
  const advised = (changes: Partial<typeof trade>) => {
    const { contracts, leverage, margin, loss, rValue } =
      calculateTradeSize({ ...trade, ...changes }) ?? {};
    return [contracts, leverage, margin, loss, rValue].map(String);
  };

  // A lower leverage raises the margin but not the loss, which depends on size and distance alone.
  // With 300 available, 3,000 buys 0.05 coins, so the balance sets the size instead of the risk.
  test.each<[string, Partial<typeof trade>, string[]]>([
    ['the risk that the user has chosen', {}, ['200', '10', '1200', '200', '2.5']],
    ['a lower leverage limit', { leverageLimit: 5 }, ['200', '5', '2400', '200', '2.5']],
    ['the available balance', { available: number(300) }, ['50', '10', '300', '50', '2.5']],
  ])('respects %s', (_, changes, expected) => expect(advised(changes)).toEqual(expected));

  test('rounds the margin up, so that the app calculates the same number of contracts from it', () => {
    const price = number('61234.5');
    // 163 contracts need 1,425.889…; cut to 1,425.88, the margin would only pay for 162.
    const unevenTrade = { price, stopLoss: price.minus(1000), equity: number(8150), leverage: 7 };
    expect(advised(unevenTrade).slice(0, 3)).toEqual(['163', '7', '1425.89']);
    // One contract needs a margin of 0.0008. Rounded up to two decimals, 0.01 would be read back
    // as 12.5 coins and so 12 contracts, which is why small margins need more decimals.
    const small = {
      price: number('0.1'),
      stopLoss: number('0.09'),
      multiplier: number(1),
      leverage: 125,
      equity: number('0.5'),
    };
    const [contracts, , margin] = advised(small);
    // The advised margin goes back in as text, as if the assistant had sent it, and must give the
    // same contracts.
    const plan = readTradePlan({
      entry_price: '0.1',
      leverageLevel: 125,
      suggested_position_value: margin,
    });
    const contract = { multiplier: small.multiplier, priceDecimals: 4 };
    expect(textOf(calculateAdvisedOrder(plan, contract).contracts)).toBe(contracts);
  });

  test('calculates risk, weight and liquidation distance of a position', () => {
    expect(riskPercent(number('117.60').div('877.95'))).toBe(13);
    expect(textOf(equityShareOf(number(1500), number(5000)))).toBe('0.3');
    // The gap of 2,728 is 4.546… percent of the mark price, not of the liquidation price.
    expect(textOf(liquidationDistance(number(60_000), number(57_272)))).toBe('4.5');
  });
});
