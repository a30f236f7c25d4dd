/*
 * Tests the calculation as pure functions. The helper `type` turns a string into key presses,
 * feeds them one by one to `pressKey` from the empty state, and adds the status of the button. The
 * tests then compare its text or status, or pass its result on to `calculate` and
 * `finishCalculation`.
 */
import { describe, expect, test } from 'vitest';
import {
  type CalculatorKey,
  type CalculatorLimits,
  calculate,
  calculatedValue,
  calculatorStatus,
  finishCalculation,
  NO_CALCULATION,
  pressKey,
} from './calculation';

/**
 * The named keys come before the dot in the pattern, so that "Max" is one key and not three. An
 * empty string has no matches, hence the fallback to an empty list.
 */
const keysOf = (typed: string) => (typed.match(/25%|50%|Max|delete|./g) ?? []) as CalculatorKey[];

function type(keys: string, limits: Partial<CalculatorLimits> = {}) {
  const all = { decimals: 2, ...limits };
  const calculation = keysOf(keys).reduce((now, key) => pressKey(now, key, all), NO_CALCULATION);
  return { ...calculation, status: calculatorStatus(calculation, all) };
}

describe('typing', () => {
  // A digit after a lone "0" is ignored, but not in "12+05", where the whole text isn't "0". A
  // second operator first calculates the expression, cut to two decimals: 10÷3 becomes 3.33 before
  // × is added.
  test.each([
    ['1.234', '1.23'],
    ['.', '0.'],
    ['1.2.3', '1.23'],
    ['05', '0'],
    ['12+05', '12+05'],
    ['0.5', '0.5'],
    ['12delete', '1'],
    ['+5', '5'],
    ['12+-3', '12-3'],
    ['12+3×', '15×'],
    ['12+.5', '12+0.5'],
    ['10÷3×', '3.33×'],
    ['5-8×', '-3×'],
  ])('%s gives %s', (keys, text) => expect(type(keys).text).toBe(text));

  test('ignores the decimal point for a coin without decimals', () => {
    expect(type('1.5', { decimals: 0 }).text).toBe('15');
  });

  test('calculates shares such as 50% from the maximum or, without one, from the balance', () => {
    expect(type('Max', { max: '990.0990099', available: '5000' }).text).toBe('990.09');
    // The keys 7 and 50%. The share replaces the typed amount.
    expect(type('750%', { available: '101.5' }).text).toBe('50.75');
  });
});

describe('calculating', () => {
  // The columns are the keys, the displayed text and the exact value. 1÷8 shows 0.12 but keeps
  // 0.125, because that times 8 is exactly 1. 2÷3 never ends, so its value is cut off as well.
  test.each([
    ['12+3', '15', '15'],
    ['7÷0', '0', '0'],
    ['2÷3', '0.66', '0.66'],
    ['1÷8', '0.12', '0.125'],
    ['1.5×1.5', '2.25', '2.25'],
    ['12+', '12+', '12'],
    ['12', '12', '12'],
  ])('%s gives %s', (keys, text, value) => {
    const result = calculate(type(keys), { decimals: 2 });
    expect([result.text, calculatedValue(result).toString()]).toEqual([text, value]);
  });

  test('clears the amount if the result is below the lower bound', () => {
    expect(calculate(type('5-8'), { decimals: 2, lowerBound: 0 }).text).toBe('');
  });

  // `calculate` would leave "12+" as it is. `finishCalculation` treats it as "12+0".
  test('replaces even an incomplete expression with an amount when the keypad closes', () => {
    expect(finishCalculation(type('12+'), { decimals: 2 }).text).toBe('12');
    expect(finishCalculation(type('12+3'), { decimals: 2 }).text).toBe('15');
  });
});

// The order of the checks decides: an expression can always be calculated, even if 1+2 is below
// the minimum, and the balance is checked before the maximum. A balance of 0 is a real limit,
// while a maximum of 0 means none.
test.each([
  ['', {}, 'disabled'],
  ['0', {}, 'disabled'],
  ['5', { min: 10 }, 'disabled'],
  ['10', { min: 10 }, 'submit'],
  ['1+2', { min: 10 }, 'calculate'],
  ['150', { available: 100, max: 120 }, 'insufficient'],
  ['5', { available: 0 }, 'insufficient'],
  ['150', { available: 200, max: 120 }, 'disabled'],
  ['150', { max: 0 }, 'submit'],
])('amount "%s" with limits %o has the status %s', (keys, limits, status) => {
  expect(type(keys, limits).status).toBe(status);
});
