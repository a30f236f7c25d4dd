import { beforeEach, describe, expect, test, vi } from 'vitest';
import {
  compareIds,
  decimalText,
  decimalZeroIfMissing,
  dictionary,
  flag,
  integer,
  integerBetween,
  integerOrFlag,
  integerZeroIfMissing,
  lenientDictionary,
  lenientList,
  list,
  looseDecimalOrNull,
  onEntriesSkipped,
  optional,
  orElse,
  parseJson,
  positiveDecimal,
  record,
  requiredList,
  scalarText,
  strictDecimalOrZero,
  text,
  timeOrZero,
  toNumericId,
} from '.';

describe('numbers', () => {
  test.each([
    ['0.10', '0.10'],
    [0.1, '0.1'],
    [1e-9, '0.000000001'],
    ['1.5E+3', '1500'],
    ['-12', '-12'],
    ['+0.5', '0.5'],
    ['-12,345,678.90', '-12345678.90'],
  ])('decimalText reads %j as %s', (value, expected) => expect(decimalText(value)).toBe(expected));

  const commas = ['1,5', '1,2345', '0,123', '1234,567', '1,23,456', '1,234,56'];
  test.each([...commas, '', ' 1', '--', '0x10', '1e999999', null, Number.NaN, true])(
    'decimalText rejects %j',
    (value) => expect(() => decimalText(value)).toThrow('expected a decimal number'),
  );

  test.each([
    ['1,000', '1000'],
    ['unlimited', 'unlimited'],
    ['', ''],
    [null, null],
  ])('looseDecimalOrNull reads %j as %j', (value, expected) => {
    expect(looseDecimalOrNull(value)).toBe(expected);
  });

  test.each([
    [5, 5],
    ['5', 5],
    ['10.0', 10],
    [20.5, 20],
    ['-0.5', 0],
    ['1E3', 1000],
    ['1,000', 1000],
  ])('integer reads %j as %i', (value, expected) => expect(integer(value)).toBe(expected));

  test.each(['', 'many', '9007199254740993', null, undefined, true, [], {}, Number.NaN])(
    'integer rejects %j',
    (value) => expect(() => integer(value)).toThrow('expected an integer'),
  );

  test.each([
    [true, 1],
    [false, 0],
    ['1', 1],
  ])('integerOrFlag reads %j as %i', (value, expected) => {
    expect(integerOrFlag(value)).toBe(expected);
  });
});

test.each([
  [undefined, '0'],
  [null, '0'],
  ['', '0'],
  ['0.5', '0.5'],
])('reads an amount sent as %j as %s', (value, amount) => {
  expect([strictDecimalOrZero(value), decimalZeroIfMissing(value)]).toEqual([amount, amount]);
});

test('does not accept text as an amount, and reads an empty text as a count of 0', () => {
  expect(() => strictDecimalOrZero('much')).toThrow('expected a decimal number');
  expect([
    decimalZeroIfMissing('much'),
    integerZeroIfMissing(''),
    integerZeroIfMissing('many'),
  ]).toEqual([null, 0, null]);
});

test.each([
  [true, true],
  [1, true],
  ['True', true],
  [0, false],
  ['0', false],
])('flag reads %j as %s', (value, expected) => expect(flag(value)).toBe(expected));

test.each([
  [1_767_000_000, 1_767_000_000_000],
  ['1767000000', 1_767_000_000_000],
  [1_767_000_000_000, 1_767_000_000_000],
  [0, 0],
  [undefined, 0],
  ['soon', 0],
])('reads a time sent as %j as %i', (value, time) => expect(timeOrZero(value)).toBe(time));

test('keeps all digits of IDs, and sorts them by number', () => {
  expect([toNumericId('12'), toNumericId('1234567890123456789')]).toEqual([
    12,
    '1234567890123456789',
  ]);
  const ids = ['1234567890123456790', '9', '1234567890123456789'];
  expect(ids.toSorted(compareIds)).toEqual(['9', '1234567890123456789', '1234567890123456790']);
});

test('parseJson keeps all digits of numbers, and does not change texts', () => {
  const json =
    '{"id":1234567890123456789,"price":0.12345678901234567890,"n":1735530000000,"s":"a\\":1234567890123456789"}';
  expect(parseJson(json)).toEqual({
    id: '1234567890123456789',
    price: '0.12345678901234567890',
    n: 1735530000000,
    s: 'a":1234567890123456789',
  });
});

describe('records', () => {
  const readAccount = record({
    uid: scalarText,
    coins: dictionary(record({ free: decimalText })),
    tags: orElse(list(text), []),
    note: optional(text),
    level: optional(integer, 1),
  });

  test('let the readers decide about missing members, and drop unknown ones', () => {
    expect(
      readAccount({ uid: 7, coins: { BTC: { free: '1', x: 2 } }, tags: 'none', y: 3 }),
    ).toEqual({ uid: '7', coins: { BTC: { free: '1' } }, tags: [], note: null, level: 1 });
  });

  test.each([
    [
      { uid: 7, coins: { BTC: { free: 'much' } } },
      'coins.BTC.free: expected a decimal number, found a string',
    ],
    [{ coins: {} }, 'uid: expected a string or a number, found undefined'],
    [{ uid: '7', coins: {}, note: 5 }, 'note: expected a string, found a number'],
    [[], 'expected an object, found an array'],
  ])('reject %j: %s', (value, message) => expect(() => readAccount(value)).toThrow(message));
});

describe('lenient lists', () => {
  const onSkipped = vi.fn();
  beforeEach(() => {
    onSkipped.mockClear();
    onEntriesSkipped(onSkipped);
  });
  const readPlaces = record({ places: integerBetween(0, 18) });

  test('skip invalid entries, and report them once', () => {
    const sent = [{ places: 2 }, { places: -1 }, { places: '8' }, null, { places: 2 ** 53 - 1 }];
    expect(lenientList(readPlaces)(sent)).toEqual([{ places: 2 }, { places: 8 }]);
    expect(onSkipped.mock.calls).toEqual([
      ['3 of 5, ReadError: [1].places: expected an integer from 0 to 18, found a number'],
    ]);
    const byCoin = { BTC: '0.1', ETH: '0', SOL: 'much' };
    expect(lenientDictionary(positiveDecimal)(byCoin)).toEqual({ BTC: '0.1' });
  });

  test('throw if all entries are invalid, and are empty if nothing was sent', () => {
    expect(() => lenientList(readPlaces)([{}, {}])).toThrow('[0].places: expected an integer');
    for (const nothing of [[], null, undefined, {}]) {
      expect(lenientList(readPlaces)(nothing)).toEqual([]);
      expect(lenientDictionary(readPlaces)(nothing)).toEqual({});
    }
    expect(() => requiredList(readPlaces)(null)).toThrow('expected an array, found null');
    expect(onSkipped).not.toHaveBeenCalled();
  });
});
