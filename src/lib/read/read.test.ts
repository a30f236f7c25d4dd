import { beforeEach, describe, expect, test, vi } from 'vitest';
import {
  amountText,
  compareIds,
  decimalOrZero,
  decimalText,
  dictionary,
  flag,
  integer,
  integerBetween,
  integerOrFlag,
  integerOrZero,
  lenientDictionary,
  lenientList,
  list,
  onLeftOut,
  optional,
  orElse,
  parseJson,
  positiveDecimal,
  record,
  sentId,
  sentList,
  sumOrNull,
  text,
  textForm,
  timeOrZero,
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
  ])('decimalText takes %j as %s', (value, expected) => expect(decimalText(value)).toBe(expected));

  const commas = ['1,5', '1,2345', '0,123', '1234,567', '1,23,456', '1,234,56'];
  test.each([...commas, '', ' 1', '--', '0x10', '1e999999', null, Number.NaN, true])(
    'decimalText refuses %j',
    (value) => expect(() => decimalText(value)).toThrow('expected a decimal number'),
  );

  test.each([
    ['1,000', '1000'],
    ['unlimited', 'unlimited'],
    ['', ''],
    [null, null],
  ])('a sum that is kept as text: %j as %j', (value, expected) => {
    expect(sumOrNull(value)).toBe(expected);
  });

  test.each([
    [5, 5],
    ['5', 5],
    ['10.0', 10],
    [20.5, 20],
    ['-0.5', 0],
    ['1E3', 1000],
    ['1,000', 1000],
  ])('integer takes %j as %i', (value, expected) => expect(integer(value)).toBe(expected));

  test.each(['', 'many', '9007199254740993', null, undefined, true, [], {}, Number.NaN])(
    'integer refuses %j',
    (value) => expect(() => integer(value)).toThrow('expected an integer'),
  );

  test.each([
    [true, 1],
    [false, 0],
    ['1', 1],
  ])('integerOrFlag takes %j as %i', (value, expected) => {
    expect(integerOrFlag(value)).toBe(expected);
  });
});

test.each([
  [undefined, '0'],
  [null, '0'],
  ['', '0'],
  ['0.5', '0.5'],
])('an amount sent as %j is %s', (value, amount) => {
  expect([amountText(value), decimalOrZero(value)]).toEqual([amount, amount]);
});

test('what cannot be read is no amount, and an empty text counts nothing', () => {
  expect(() => amountText('much')).toThrow('expected a decimal number');
  expect([decimalOrZero('much'), integerOrZero(''), integerOrZero('many')]).toEqual([
    null,
    0,
    null,
  ]);
});

test.each([
  [true, true],
  [1, true],
  ['True', true],
  [0, false],
  ['0', false],
])('flag takes %j as %s', (value, expected) => expect(flag(value)).toBe(expected));

test.each([
  [1_767_000_000, 1_767_000_000_000],
  ['1767000000', 1_767_000_000_000],
  [1_767_000_000_000, 1_767_000_000_000],
  [0, 0],
  [undefined, 0],
  ['soon', 0],
])('a time sent as %j is %i', (value, time) => expect(timeOrZero(value)).toBe(time));

test('ids keep their digits, and count up whatever their length', () => {
  expect([sentId('12'), sentId('1234567890123456789')]).toEqual([12, '1234567890123456789']);
  const ids = ['1234567890123456790', '9', '1234567890123456789'];
  expect(ids.toSorted(compareIds)).toEqual(['9', '1234567890123456789', '1234567890123456790']);
});

test('parseJson keeps every digit, and leaves texts alone', () => {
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
    uid: textForm,
    coins: dictionary(record({ free: decimalText })),
    tags: orElse(list(text), []),
    note: optional(text),
    level: optional(integer, 1),
  });

  test('missing members get what their reader says, unknown ones are left out', () => {
    expect(
      readAccount({ uid: 7, coins: { BTC: { free: '1', x: 2 } }, tags: 'none', y: 3 }),
    ).toEqual({ uid: '7', coins: { BTC: { free: '1' } }, tags: [], note: null, level: 1 });
  });

  test.each([
    [
      { uid: 7, coins: { BTC: { free: 'much' } } },
      'coins.BTC.free: expected a decimal number, found another text',
    ],
    [{ coins: {} }, 'uid: expected a text or a number, found nothing'],
    [{ uid: '7', coins: {}, note: 5 }, 'note: expected a text, found a number'],
    [[], 'expected a record, found a list'],
  ])('%j: %s', (value, message) => expect(() => readAccount(value)).toThrow(message));
});

describe('lenient lists', () => {
  const leftOut = vi.fn();
  beforeEach(() => {
    leftOut.mockClear();
    onLeftOut(leftOut);
  });
  const places = record({ places: integerBetween(0, 18) });

  test('leave out what is broken and say so once', () => {
    const sent = [{ places: 2 }, { places: -1 }, { places: '8' }, null, { places: 2 ** 53 - 1 }];
    expect(lenientList(places)(sent)).toEqual([{ places: 2 }, { places: 8 }]);
    expect(leftOut.mock.calls).toEqual([
      ['3 of 5 left out, ReadError: [1].places: expected an integer from 0 to 18, found a number'],
    ]);
    const byCoin = { BTC: '0.1', ETH: '0', SOL: 'much' };
    expect(lenientDictionary(positiveDecimal)(byCoin)).toEqual({ BTC: '0.1' });
  });

  test('fail where nothing can be read, and are empty where nothing was sent', () => {
    expect(() => lenientList(places)([{}, {}])).toThrow('[0].places: expected an integer');
    for (const nothing of [[], null, undefined, {}]) {
      expect(lenientList(places)(nothing)).toEqual([]);
      expect(lenientDictionary(places)(nothing)).toEqual({});
    }
    expect(() => sentList(places)(null)).toThrow('expected a list, found null');
    expect(leftOut).not.toHaveBeenCalled();
  });
});
